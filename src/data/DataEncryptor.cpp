#include "data/DataEncryptor.h"

#include <memory>
#include <optional>
#include <stdexcept>

#include <openssl/evp.h>

#include "stage/base/Log.h"

namespace abacoro {
namespace {

constexpr std::size_t KeyBytes = 32, BlockBytes = 16;

const unsigned char* bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* room(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::optional<std::string> decoded(std::string text) {
    std::erase_if(text, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const std::size_t end = text.find_last_not_of('=') + 1, padding = text.size() - end;
    std::string result(text.size(), 0);
    // The library takes "=" anywhere, and counts the padding as bytes.
    const int size =
        padding > 2 || text.find('=') < end ? -1 : EVP_DecodeBlock(room(result), bytes(text), int(text.size()));
    if (size < 0) {
        stage::log("a text that should be Base64 is not");
        return std::nullopt;
    }
    result.resize(std::size_t(size) - padding);
    return result;
}

std::string throughCipher(const std::string& text, bool encrypts) {
    if (DataEncryptor::key.size() != KeyBytes) throw std::runtime_error("the cipher has no key of 32 characters");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string result(text.size() + BlockBytes, 0);
    int most = 0, rest = 0;
    if (!cipher ||
        !EVP_CipherInit_ex(cipher.get(), EVP_aes_256_ecb(), nullptr, bytes(DataEncryptor::key), nullptr, encrypts) ||
        !EVP_CipherUpdate(cipher.get(), room(result), &most, bytes(text), int(text.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), room(result) + most, &rest))
        throw std::runtime_error("the text does not fit the cipher's key");
    result.resize(std::size_t(most + rest));
    return result;
}

} // namespace

std::string DataEncryptor::key = ABACORO_CIPHER_KEY;

std::string DataEncryptor::Encrypt(const std::string& toEncrypt) {
    return EncryptBase64(throughCipher(toEncrypt, true));
}

std::string DataEncryptor::Decrypt(const std::string& toDecrypt) {
    const std::optional<std::string> secret = decoded(toDecrypt);
    return secret ? throughCipher(*secret, false) : toDecrypt;
}

std::string DataEncryptor::EncryptBase64(const std::string& toEncrypt) {
    std::string result((toEncrypt.size() + 2) / 3 * 4 + 1, 0); // the library ends it with a zero
    result.resize(std::size_t(EVP_EncodeBlock(room(result), bytes(toEncrypt), int(toEncrypt.size()))));
    return result;
}

std::string DataEncryptor::DecryptBase64(const std::string& toDecrypt) {
    return decoded(toDecrypt).value_or(toDecrypt);
}

} // namespace abacoro
