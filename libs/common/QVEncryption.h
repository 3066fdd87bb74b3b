#pragma once
#include <memory>
#include <optional>

#include "libs/common/HashProvider.h"
#include "platform/storage/ObjectFormat.h"

// Short keys for bytes, objects and files: a digest in Base64 without its padding. It enciphers nothing.
class QVEncryption {
public:
    enum class EncryptType : int32_t { Type_CRC16, Type_CRC32, Type_MD5, Type_SHA1 };
    using Provider = std::unique_ptr<HashProvider>;
    using HashKey = std::optional<std::string>;  // none for an unknown type or a file that can't be read

    static Provider CreateEncryptProvider(EncryptType encryptType);
    static HashKey CreateEncryptionHashByBytes(EncryptType encryptType, std::string_view byteBuffer);
    template <class T>
    static HashKey CreateEncryptionHashByObject(EncryptType encryptType, const T& targetObject) {
        return CreateEncryptionHashByBytes(encryptType, ObjectToByteArray(targetObject));
    }
    static HashKey CreateEncryptionHashFromFile(EncryptType encryptType, const std::string& fileName);

    static std::string GetHashKeyFromStream(HashProvider& encryptProvider, std::istream& stream);  // from its start
    template <class T>
    static std::string GetHashKeyByObject(HashProvider& encryptProvider, const T& targetObject) {
        return GetHashKeyFromBytes(encryptProvider, ObjectToByteArray(targetObject));
    }
    static HashKey GetHashKeyFromFile(HashProvider& encryptProvider, const std::string& fileName);
    static bool CheckCompareHash(std::string_view compareA, std::string_view compareB) { return compareA == compareB; }

    template <class T>
    static std::string ObjectToByteArray(const T& targetObject) {
        return platform::WriteObject(targetObject);
    }
    template <class T>
    static std::optional<T> ByteArrayToObject(std::string_view byteBuffer) {
        return platform::ReadObject<T>(byteBuffer);
    }

    // Folders are made as needed. A key is written with CR LF behind it, and read with all that the file holds.
    static bool WriteHashToFile(std::string_view hashKey, const std::string& fileName);
    static HashKey LoadHashKeyFromFile(const std::string& fileName);
    static bool WriteBytesToFile(std::string_view byteBuffer, const std::string& fileName);
    template <class T>
    static bool WriteObjectToFile(const T& targetObject, const std::string& fileName) {
        return WriteBytesToFile(ObjectToByteArray(targetObject), fileName);
    }
    // Of such a file's bytes: without the line end.
    static std::string LoadHashFromMemoryStream(std::istream& memStream);
    static std::string StreamToByteArray(std::istream& stream);

protected:
    static std::string GetHashKeyFromBytes(HashProvider& encryptProvider, std::string_view bytes);
};
