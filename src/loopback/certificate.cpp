/*
 * Builds a short-lived P-256 key and an X.509 certificate signed with that same key, and returns
 * both as PEM text. OpenSSL objects are held by smart pointers and freed on return, so only the
 * strings leave.
 */
#include "loopback/certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <functional>
#include <memory>

namespace loopback {
namespace {

std::string Pem(const std::function<int(BIO*)>& write) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), &BIO_free);
  write(memory.get());
  char* text = nullptr;
  // The text belongs to the memory BIO, so it is copied into the result before the BIO is freed.
  const auto size = BIO_get_mem_data(memory.get(), &text);
  return {text, static_cast<std::size_t>(size)};
}

void Extend(X509* certificate, int kind, const std::string& value) {
  X509V3_CTX context;
  X509V3_set_ctx(&context, certificate, certificate, nullptr, nullptr, 0);
  X509_EXTENSION* const extension = X509V3_EXT_conf_nid(nullptr, &context, kind, value.c_str());
  // Adding copies the extension, which is why it is freed here afterwards.
  X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
}

}  // namespace

Certificate MakeCertificate(const std::string& host) {
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), &X509_free);
  X509* const x = certificate.get();
  // Versions count from zero: 2 stands for X.509 v3, the first with extensions.
  X509_set_version(x, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(x), 1);
  // Valid from a minute ago, which tolerates small clock differences, until an hour from now.
  X509_gmtime_adj(X509_getm_notBefore(x), -60);
  X509_gmtime_adj(X509_getm_notAfter(x), 3600);
  X509_set_pubkey(x, key.get());
  X509_NAME* const name = X509_get_subject_name(x);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(host.c_str()), -1, -1, 0);
  X509_set_issuer_name(x, name);
  Extend(x, NID_basic_constraints, "critical,CA:TRUE");
  const bool isNumber =
      host.find_first_not_of("0123456789.") == std::string::npos || host.find(':') != std::string::npos;
  Extend(x, NID_subject_alt_name, (isNumber ? "IP:" : "DNS:") + host);
  X509_sign(x, key.get(), EVP_sha256());
  return {Pem([&](BIO* out) { return PEM_write_bio_X509(out, x); }), Pem([&](BIO* out) {
            return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

}  // namespace loopback
