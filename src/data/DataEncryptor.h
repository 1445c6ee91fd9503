// A cipher for the text of documents: AES with a key of 256 bits, block by block, written as Base64. It only keeps
// a text from being read in passing, since equal blocks look equal. No document of the app uses it so far.
#pragma once

#include <string>

namespace abacoro {

struct DataEncryptor {
    // 32 characters, the same for both ways. It is the build's setting ABACORO_CIPHER_KEY, and empty without that.
    static std::string key;

    // Both throw std::runtime_error without a key, and Decrypt if the text was not made with this one.
    static std::string Encrypt(const std::string& toEncrypt);
    static std::string Decrypt(const std::string& toDecrypt);
    // Without the cipher. What is not Base64 comes back from both decoders as it is, with a line in the log.
    static std::string EncryptBase64(const std::string& toEncrypt);
    static std::string DecryptBase64(const std::string& toDecrypt);
};

} // namespace abacoro
