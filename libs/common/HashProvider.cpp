/*
 * Computes checksums of texts, streams and byte ranges. A shared loop feeds a stream block by
 * block to HashCore, and the CRC template works with a lookup table for its polynomial. The
 * ComputeHash forms continue from the object's running value and don't reset it, whereas the
 * static Compute forms take a new object for each call and return an integer.
 */
#include "libs/common/HashProvider.h"

#include <array>
#include <cstring>
#include <istream>
#include <map>
#include <mutex>

#include "platform/text/Text.h"

void HashProvider::Feed(std::istream& stream) {
    uint8_t block[4096];
    // A short last block makes read fail but still leaves a count: 5000 bytes come as 4096 and
    // 904, and the next round ends with 0.
    while (stream.read(reinterpret_cast<char*>(block), sizeof block) || stream.gcount() > 0)
        HashCore(block, 0, size_t(stream.gcount()));
}

std::string HashProvider::HashStream(std::istream& stream) {
    Feed(stream);
    std::string digest = HashFinal();
    // Resets only after the digest is taken, so the object is ready for another stream.
    Initialize();
    return digest;
}

namespace {

// Built once for each polynomial and then only read.
template <class U>
const U* TableOf(U polynomial) {
    static std::mutex mutex;
    static std::map<U, std::array<U, 256>> tables;
    // Held while the table is filled, so no other thread sees half of it. The pointer stays valid
    // after the lock is gone, because a std::map doesn't move its entries.
    std::lock_guard lock(mutex);
    auto [found, added] = tables.try_emplace(polynomial);
    if (added)
        for (unsigned i = 0; i < 256; ++i) {
            U value = U(i);
            // Works from the lowest bit up. Entry 128 becomes 1 after seven shifts, and the eighth
            // turns it into the polynomial itself.
            for (int bit = 0; bit < 8; ++bit) value = U((value >> 1) ^ (value & 1 ? polynomial : 0));
            found->second[i] = value;
        }
    return found->second.data();
}

// Other characters become question marks, so texts that differ only in those can get the same
// hash.
std::string Ascii(std::string_view text) {
    std::string ascii;
    for (char c : text) {
        if (!(c & 0x80))
            ascii += c;
        else
            ascii.append(size_t(platform::TextLength(std::string_view(&c, 1))), '?');
    }
    return ascii;
}

// Only a view: the text must outlive it. In ComputeHash the temporary from Ascii lives until the
// call is over.
std::span<const uint8_t> Bytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

}  // namespace

template <class U, U kPolynomial, U kStart>
QVEncryptor_CRC<U, kPolynomial, kStart>::QVEncryptor_CRC(U polynomial) : table(TableOf(polynomial)), _crc(kStart) {}

template <class U, U kPolynomial, U kStart>
std::string QVEncryptor_CRC<U, kPolynomial, kStart>::HashFinal() {
    U value = _crc ^ _allOnes;
    // The bytes are in the machine's own order, and ToInt reads them back in the same order.
    return std::string(reinterpret_cast<const char*>(&value), sizeof value);
}

template <class U, U kPolynomial, U kStart>
auto QVEncryptor_CRC<U, kPolynomial, kStart>::ToInt(std::string_view buffer) -> Signed {
    Signed value = 0;
    // A buffer that is too short leaves the remaining bytes zero, and a longer one is cut off.
    std::memcpy(&value, buffer.data(), std::min(buffer.size(), sizeof value));
    return value;
}

template <class U, U kPolynomial, U kStart>
std::string QVEncryptor_CRC<U, kPolynomial, kStart>::ComputeHash(std::string_view asciiString) {
    return ComputeHash(Bytes(Ascii(asciiString)));
}
template <class U, U kPolynomial, U kStart>
std::string QVEncryptor_CRC<U, kPolynomial, kStart>::ComputeHash(std::istream& inputStream) {
    Feed(inputStream);
    return HashFinal();
}
template <class U, U kPolynomial, U kStart>
std::string QVEncryptor_CRC<U, kPolynomial, kStart>::ComputeHash(std::span<const uint8_t> buffer, size_t offset,
                                                                 size_t count) {
    HashCore(buffer, offset, count);
    return HashFinal();
}

template <class U, U kPolynomial, U kStart>
auto QVEncryptor_CRC<U, kPolynomial, kStart>::Compute(std::string_view asciiString) -> Signed {
    return ToInt(QVEncryptor_CRC().ComputeHash(asciiString));
}
template <class U, U kPolynomial, U kStart>
auto QVEncryptor_CRC<U, kPolynomial, kStart>::Compute(std::istream& inputStream) -> Signed {
    return ToInt(QVEncryptor_CRC().ComputeHash(inputStream));
}
template <class U, U kPolynomial, U kStart>
auto QVEncryptor_CRC<U, kPolynomial, kStart>::Compute(std::span<const uint8_t> buffer, size_t offset, size_t count)
    -> Signed {
    return ToInt(QVEncryptor_CRC().ComputeHash(buffer, offset, count));
}

// The members are defined in this source file, so other parameters need a line of their own here
// or they won't link.
template class QVEncryptor_CRC<uint16_t, 0x8408, 0>;
template class QVEncryptor_CRC<uint32_t, 0xEDB88320, 0xFFFFFFFF>;
