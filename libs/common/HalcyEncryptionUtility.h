/*
 * Makes hash keys from bytes, objects and files with a chosen algorithm. The hashing methods
 * create a new provider for each call, so nothing carries over between keys, and a type without a
 * provider gives no key.
 */
#pragma once
#include "libs/common/QVEncryption.h"

using CRC16CryptoServiceProvider = QVEncryptor_CRC16;
using CRC32CryptoServiceProvider = QVEncryptor_CRC32;

// The short keys of the libraries: as those of the engine, and SHA-256 besides.
class HalcyEncryptionUtility : public QVEncryption {
public:
    enum class EncryptType : int32_t { Type_CRC16, Type_CRC32, Type_MD5, Type_SHA1, Type_SHA256 };

    static Provider CreateEncryptProvider(EncryptType type) {
        if (type == EncryptType::Type_SHA256) return std::make_unique<DigestProvider>(platform::Digest::Sha256);
        // The cast carries only the number over, so the first four members must keep the numbers
        // of the base's enumeration. SHA-256 is dealt with before it.
        return QVEncryption::CreateEncryptProvider(QVEncryption::EncryptType(type));
    }
    static HashKey CreateEncryptionHashByBytes(EncryptType type, std::string_view bytes) {
        const Provider provider = CreateEncryptProvider(type);
        return provider ? HashKey(GetHashKeyFromBytes(*provider, bytes)) : std::nullopt;
    }
    template <class T>
    static HashKey CreateEncryptionHashByObject(EncryptType type, const T& object) {
        // The key is that of the serialised bytes, so it changes when the stored form of the type
        // does.
        return CreateEncryptionHashByBytes(type, ObjectToByteArray(object));
    }
    static HashKey CreateEncryptionHashFromFile(EncryptType type, const std::string& fileName) {
        const Provider provider = CreateEncryptProvider(type);
        return provider ? GetHashKeyFromFile(*provider, fileName) : std::nullopt;
    }
};
