#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

enum class Digest : uint8_t { Md5, Sha1, Sha256 };

std::string DigestOf(Digest kind, std::string_view bytes);  // the raw bytes of the digest
std::string ToHex(std::string_view bytes);                  // lower case

}  // namespace platform
