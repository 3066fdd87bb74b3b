#include "platform/storage/StoredSecret.h"

#include <random>

#include "platform/storage/StoredSettings.h"

std::string platform::StoredSecret(std::string_view name, size_t length) {
    std::string secret = StoredSettings::GetText(name);
    if (secret.size() == length) return secret;
    std::random_device random;
    secret.clear();
    while (secret.size() < length) secret += char('!' + random() % ('~' - '!' + 1));
    StoredSettings::SetText(name, secret);
    StoredSettings::Save();
    return secret;
}
