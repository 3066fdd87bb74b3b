#pragma once
#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>

#include "platform/crypto/Digest.h"

// A digest that is fed piece by piece.
class HashProvider {
public:
    virtual ~HashProvider() = default;
    virtual void Initialize() = 0;
    virtual void HashCore(std::span<const uint8_t> buffer, size_t offset, size_t count) = 0;
    virtual std::string HashFinal() = 0;  // the digest's bytes

    // To its end, then starts anew.
    std::string HashStream(std::istream& stream);

protected:
    void Feed(std::istream& stream);
};

// One of the digests that everybody knows.
class DigestProvider final : public HashProvider {
public:
    explicit DigestProvider(platform::Digest kind) : kind(kind) {}
    void Initialize() override { fed.clear(); }
    void HashCore(std::span<const uint8_t> buffer, size_t offset, size_t count) override {
        const auto part = buffer.subspan(offset, count);
        fed.append(part.begin(), part.end());
    }
    std::string HashFinal() override { return platform::DigestOf(kind, fed); }

private:
    platform::Digest kind;
    std::string fed;
};

// A table-driven checksum. Its digest and its number have the low byte first.
template <class U, U kPolynomial, U kStart>
class QVEncryptor_CRC final : public HashProvider {
public:
    using Signed = std::make_signed_t<U>;
    static constexpr U DefaultPolynomial = kPolynomial;
    static constexpr U _allOnes = U(~U());

    explicit QVEncryptor_CRC(U polynomial = DefaultPolynomial);

    void Initialize() override { _crc = kStart; }
    void HashCore(std::span<const uint8_t> buffer, size_t offset, size_t count) override {
        for (uint8_t byte : buffer.subspan(offset, count)) _crc = U((_crc >> 8) ^ table[(byte ^ _crc) & 0xFF]);
    }
    std::string HashFinal() override;

    // Always start fresh. A text is fed as ASCII; what isn't becomes a question mark.
    static Signed Compute(std::string_view asciiString);
    static Signed Compute(std::istream& inputStream);
    static Signed Compute(std::span<const uint8_t> buffer) { return Compute(buffer, 0, buffer.size()); }
    static Signed Compute(std::span<const uint8_t> buffer, size_t offset, size_t count);

    // Go on from what was fed before.
    std::string ComputeHash(std::string_view asciiString);
    std::string ComputeHash(std::istream& inputStream);
    std::string ComputeHash(std::span<const uint8_t> buffer) { return ComputeHash(buffer, 0, buffer.size()); }
    std::string ComputeHash(std::span<const uint8_t> buffer, size_t offset, size_t count);

    static Signed ToInt(std::string_view buffer);

private:
    const U* table;
    U _crc;
};

using QVEncryptor_CRC16 = QVEncryptor_CRC<uint16_t, 0x8408, 0>;
using QVEncryptor_CRC32 = QVEncryptor_CRC<uint32_t, 0xEDB88320, 0xFFFFFFFF>;
