#pragma once
#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "protocol/Message.h"

// Writes what a feature keeps into the server's file, and reads it back. What a file doesn't have stays as it is.
class Keeper {
public:
    Keeper(nlohmann::json& place, bool isReading) : place(&place), isReading(isReading) {}

    template <class T>
    void operator()(std::string_view name, T& value) {
        if (nlohmann::json* const field = Field(name)) Keeper(*field, isReading).Value(value);
    }

private:
    template <class T>
    void Value(T& value) {
        if constexpr (requires { value.Keep(*this); }) {
            value.Keep(*this);
        } else if constexpr (std::is_base_of_v<protocol::Message, T>) {
            Record(value);
        } else if constexpr (requires { value.Ensure(); }) {
            if (isReading ? !IsAbsent() : bool(value)) Record(value.Ensure());
        } else if constexpr (std::same_as<T, std::string>) {
            Text(value);
        } else if constexpr (std::is_floating_point_v<T>) {
            double number = value;
            Real(number);
            value = T(number);
        } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
            int64_t number = int64_t(value);  // unsigned ones come back whole, too
            Number(number);
            value = T(number);
        } else if constexpr (requires { value.first, value.second; }) {
            (*this)("key", const_cast<std::remove_const_t<decltype(value.first)>&>(value.first));
            (*this)("value", value.second);
        } else {
            List(value);
        }
    }
    template <class T>
    void List(T& list) {  // also a map or a set
        if (!isReading) {
            Begin();
            for (const auto& item : list) Keeper(Add(), false).Value(const_cast<typename T::value_type&>(item));
            return;
        }
        T read;
        for (size_t i = 0; i < Count(); ++i) {
            std::conditional_t < requires { typename T::mapped_type; }
            , Pair<T>, Item < T >> item;
            Keeper(At(i), true).Value(item.value);
            read.insert(read.end(), std::move(item.value));
        }
        list = std::move(read);
    }
    template <class T>
    struct Item {
        typename T::value_type value{};
    };
    template <class T>
    struct Pair {
        std::pair<typename T::key_type, typename T::mapped_type> value;
    };

    nlohmann::json* Field(std::string_view name);  // none when it is read and absent
    void Number(int64_t& number);
    void Real(double& number);
    void Text(std::string& text);
    void Record(protocol::Message& record);
    bool IsAbsent() const;
    void Begin();
    nlohmann::json& Add();
    size_t Count() const;
    nlohmann::json& At(size_t index);

    nlohmann::json* place;
    bool isReading;
};

// What features remember of an account, of a character besides its login, or of all together (Accounts::shared): one of
// each type, made when it is first asked for. Say Player::Remember() or Accounts::MarkChanged() after a change.
//
//     struct Mailbox {
//         static constexpr std::string_view kName = "mail";
//         std::vector<protocol::Shared<MailInfo>> letters;
//         std::map<uint32_t, uint32_t> countsOfToday;
//         void Keep(Keeper& keep) { keep("letters", letters), keep("countsOfToday", countsOfToday); }
//     };
//     player.account->kept.Get<Mailbox>().letters
//
// Numbers, texts, the game's records, lists, sets, maps and structs with a Keep of their own can be kept.
class Kept {
public:
    template <class T>
    T& Get() {
        Entry& entry = entries[std::string(T::kName)];
        if (!entry.thing) {
            auto thing = std::make_unique<Of<T>>();
            if (entry.stored && !Read(T::kName, entry, *thing)) thing = std::make_unique<Of<T>>();
            entry.thing = std::move(thing);
        }
        return static_cast<Of<T>&>(*entry.thing).value;
    }

    nlohmann::json Save() const;
    void Load(const nlohmann::json& from);

private:
    struct Thing {
        virtual ~Thing() = default;
        virtual void Keep(Keeper& keep) = 0;
    };
    template <class T>
    struct Of final : Thing {
        T value;
        void Keep(Keeper& keep) override { value.Keep(keep); }
    };
    struct Entry {
        std::shared_ptr<nlohmann::json> stored;  // until somebody asks for it
        std::unique_ptr<Thing> thing;
    };
    bool Read(std::string_view name, Entry& entry, Thing& into);

    std::map<std::string, Entry> entries;
};
