#pragma once
#include "platform/crypto/Base64.h"
#include "platform/storage/ObjectFormat.h"
#include "platform/storage/StoredSettings.h"

namespace platform {

// Whole values among the stored settings, as the Base64 text of the binary object format.
class ObjectStore {
public:
    template <class T>
    static void Save(std::string_view key, const T& value) {
        StoredSettings::SetText(key, ToBase64(WriteObject(value)));
    }
    // None also for a damaged text or a value of another type.
    template <class T>
    static std::optional<T> Load(std::string_view key) {
        std::optional<std::string> stream = FromBase64(StoredSettings::GetText(key));
        return stream ? ReadObject<T>(*stream) : std::nullopt;
    }
};

}  // namespace platform
