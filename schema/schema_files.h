// The files of this folder, by the names that protobuf knows them by.

#pragma once

#include <span>

std::span<const char* const> SchemaFiles();
