/*
 * Turns bytes, streams and files into short text keys and stores them. The type picks a provider,
 * the provider makes the digest, and the digest becomes Base64 without padding. Keys are saved
 * with a line end that the plain file read keeps, so a loaded key has to pass through
 * LoadHashFromMemoryStream before it's compared with a fresh one.
 */
#include "libs/common/QVEncryption.h"

#include <fstream>
#include <iterator>
#include <stdexcept>

#include "platform/crypto/Base64.h"
#include "platform/storage/File.h"

namespace {

std::string KeyOf(std::string_view digest) {
    std::string text = platform::ToBase64(digest);
    // A 16-byte digest gives 24 characters ending in "==", of which 22 stay. Without padding, find
    // gives npos and the text stays whole.
    return text.substr(0, text.find('='));
}

}  // namespace

QVEncryption::Provider QVEncryption::CreateEncryptProvider(EncryptType encryptType) {
    switch (encryptType) {
        case EncryptType::Type_CRC16:
            return std::make_unique<QVEncryptor_CRC16>();
        case EncryptType::Type_CRC32:
            return std::make_unique<QVEncryptor_CRC32>();
        case EncryptType::Type_MD5:
            return std::make_unique<DigestProvider>(platform::Digest::Md5);
        case EncryptType::Type_SHA1:
            return std::make_unique<DigestProvider>(platform::Digest::Sha1);
    }
    // Reached by a number cast to the enum that names no member; callers must check for null.
    return nullptr;
}

std::string QVEncryption::GetHashKeyFromBytes(HashProvider& provider, std::string_view bytes) {
    // The caller's provider may still hold earlier input, which would change the key. The second
    // call below leaves it ready for the next use.
    provider.Initialize();
    provider.HashCore({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, 0, bytes.size());
    std::string digest = provider.HashFinal();
    provider.Initialize();
    return KeyOf(digest);
}

QVEncryption::HashKey QVEncryption::CreateEncryptionHashByBytes(EncryptType encryptType, std::string_view byteBuffer) {
    Provider provider = CreateEncryptProvider(encryptType);
    if (!provider) return std::nullopt;
    return GetHashKeyFromBytes(*provider, byteBuffer);
}

QVEncryption::HashKey QVEncryption::CreateEncryptionHashFromFile(EncryptType encryptType, const std::string& fileName) {
    Provider provider = CreateEncryptProvider(encryptType);
    return provider ? GetHashKeyFromFile(*provider, fileName) : std::nullopt;
}

std::string QVEncryption::GetHashKeyFromStream(HashProvider& encryptProvider, std::istream& stream) {
    // A stream read before may carry a fail flag, and seekg would then do nothing.
    stream.clear();
    stream.seekg(0);
    return KeyOf(encryptProvider.HashStream(stream));
}

QVEncryption::HashKey QVEncryption::GetHashKeyFromFile(HashProvider& encryptProvider, const std::string& fileName) {
    // Binary mode keeps line ends as they are, so the key matches the one made from the same bytes
    // in memory.
    std::ifstream file(fileName, std::ios::binary);
    if (!file) return std::nullopt;
    return GetHashKeyFromStream(encryptProvider, file);
}

bool QVEncryption::WriteHashToFile(std::string_view hashKey, const std::string& fileName) {
    return platform::WriteFile(fileName, std::string(hashKey) + "\r\n");
}
QVEncryption::HashKey QVEncryption::LoadHashKeyFromFile(const std::string& fileName) {
    return platform::ReadFile(fileName);
}
bool QVEncryption::WriteBytesToFile(std::string_view byteBuffer, const std::string& fileName) {
    return platform::WriteFile(fileName, byteBuffer);
}

std::string QVEncryption::StreamToByteArray(std::istream& stream) {
    if (!stream) throw std::invalid_argument("the stream can't be read");
    // A stream that has merely reached its end gets past the check, and seekg clears that flag.
    stream.seekg(0);
    return {std::istreambuf_iterator<char>(stream), {}};
}

std::string QVEncryption::LoadHashFromMemoryStream(std::istream& memStream) {
    std::string text = StreamToByteArray(memStream);
    // Without this check the subtraction would wrap around for a shorter text. Exactly two bytes
    // give an empty key.
    if (text.size() < 2) throw std::out_of_range("the text is shorter than a line end");
    // The last two bytes go whatever they are, so the text must have been written by
    // WriteHashToFile or end alike.
    text.resize(text.size() - 2);
    return text;
}
