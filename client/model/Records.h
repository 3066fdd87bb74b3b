#pragma once
#include <algorithm>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "protocol/Message.h"

// The server's records as the model keeps them: by key, in the order in which they came, updated in place, so that a
// view that holds one sees its new values.

// A list of records that others may sort and filter; the records themselves are shared.
template <class Record>
using RecordList = std::vector<protocol::Shared<Record>>;

namespace detail {

template <class Member>
struct MemberOf;
template <class Record, class T>
struct MemberOf<T Record::*> {
    using Owner = Record;
    using Value = T;
};
template <class Record, class T, int32_t otherwise>
struct MemberOf<protocol::Optional<T, otherwise> Record::*> {
    using Owner = Record;
    using Value = T;
};
template <class Record>
struct MemberOf<protocol::Text Record::*> {
    using Owner = Record;
    using Value = std::string;
};

template <auto key, class KeyType>
struct KeyColumn {
    using Record = typename MemberOf<decltype(key)>::Owner;
    using Key = KeyType;
    static Key Of(const Record& record) { return Key(record.*key); }
};
template <auto first, auto... more>
struct KeyColumns {
    using Record = typename MemberOf<decltype(first)>::Owner;
    using Key = std::tuple<typename MemberOf<decltype(first)>::Value, typename MemberOf<decltype(more)>::Value...>;
    static Key Of(const Record& record) { return {record.*first, record.*more...}; }
};

template <class KeyOf>
class RecordStore {
public:
    using Record = typename KeyOf::Record;
    using Key = typename KeyOf::Key;
    using Held = protocol::Shared<Record>;
    struct Kept {
        Held record;
        bool isNew;
    };

    // Takes over every field of the record, absent ones as 0 or empty. One with a new key is added.
    Kept Keep(const Held& fresh) {
        Held& place = records[KeyOf::Of(*fresh)];
        if (!place) return {place = fresh, true};
        if (place != fresh) *place = *fresh;
        return {place, false};
    }
    template <class List>
    void KeepAll(const List& list) {
        for (const Held& fresh : list)
            if (fresh) Keep(fresh);
    }
    // A new record takes the place of the old one, whose holders keep what they have.
    void Put(const Held& fresh) { records.Set(KeyOf::Of(*fresh), fresh); }

    using Wanted = typename platform::OrderedMap<Key, Held>::Key;
    Record* Find(Wanted wanted) const {
        const Held* found = records.Find(wanted);
        return found ? found->Get() : nullptr;
    }
    bool Contains(Wanted wanted) const { return records.Contains(wanted); }
    bool Remove(Wanted wanted) { return records.Remove(wanted); }
    template <class Condition>
    int RemoveIf(Condition condition) {
        return records.RemoveIf([&](auto&, auto& record) { return condition(*record); });
    }
    void Clear() { records.Clear(); }
    int Count() const { return records.Count(); }
    bool IsEmpty() const { return records.IsEmpty(); }

    // In the order of their coming.
    template <class Condition>
    Record* First(Condition condition) const {
        for (const auto& [id, record] : records)
            if (condition(*record)) return record.Get();
        return nullptr;
    }
    template <class Condition>
    bool Any(Condition condition) const {
        return First(condition) != nullptr;
    }
    template <class Condition>
    int CountIf(Condition condition) const {
        int count = 0;
        for (const auto& [id, record] : records) count += bool(condition(*record));
        return count;
    }
    template <class Condition>
    RecordList<Record> Where(Condition condition) const {
        RecordList<Record> list;
        for (const auto& [id, record] : records)
            if (condition(*record)) list.push_back(record);
        return list;
    }
    RecordList<Record> All() const {
        return Where([](const Record&) { return true; });
    }
    template <class Action>
    void ForEach(Action action) const {
        for (const auto& [id, record] : records) action(*record);
    }

private:
    platform::OrderedMap<Key, Held> records;
};

}  // namespace detail

// The first record of a list with that value in a column, or null: FindIn<&PartyCharacterInfo::Cuid>(members, cuid).
template <auto column, class Record = typename detail::MemberOf<decltype(column)>::Owner>
Record* FindIn(const RecordList<Record>& list, const typename detail::MemberOf<decltype(column)>::Value& wanted) {
    for (const auto& record : list)
        if ((*record).*column == wanted) return record.Get();
    return nullptr;
}

//     Records<&FriendDataMsg::Cuid> friends;
//     auto [record, isNew] = friends.Keep(answer.Friend);
//
// A key that is asked for in more bits than the record has is best kept in as many: Records<&RuneInfo::Gsn, uint64_t>.
template <auto key, class KeyType = typename detail::MemberOf<decltype(key)>::Value>
using Records = detail::RecordStore<detail::KeyColumn<key, KeyType>>;

// By several columns: presets.Find({index, slotType, slotIndex}).
template <auto... keys>
using RecordsBy = detail::RecordStore<detail::KeyColumns<keys...>>;

// Lists of records below a key, each record told apart within its list by the other columns:
//
//     RecordGroups<&ItemCollectionInfo::collection_id, &ItemCollectionInfo::slot_id> collections;
template <auto group, auto... identity>
class RecordGroups {
public:
    using Record = typename detail::MemberOf<decltype(group)>::Owner;
    using Key = typename detail::MemberOf<decltype(group)>::Value;
    using Held = protocol::Shared<Record>;
    using Kept = typename Records<group>::Kept;
    using Wanted = typename platform::OrderedMap<Key, RecordList<Record>>::Key;

    Kept Keep(const Held& fresh) {
        RecordList<Record>& list = groups[Key((*fresh).*group)];
        auto found = Same(list, *fresh);
        if (found == list.end()) return {list.emplace_back(fresh), true};
        if (*found != fresh) **found = *fresh;
        return {*found, false};
    }
    template <class List>
    void KeepAll(const List& list) {
        for (const Held& fresh : list)
            if (fresh) Keep(fresh);
    }

    // A new record takes the place of the old one, whose holders keep what they have.
    void Put(const Held& fresh) {
        RecordList<Record>& list = groups[Key((*fresh).*group)];
        auto found = Same(list, *fresh);
        found == list.end() ? void(list.push_back(fresh)) : void(*found = fresh);
    }

    // Empty when there is none.
    const RecordList<Record>& Group(Wanted wanted) const {
        static const RecordList<Record> none;
        const RecordList<Record>* found = groups.Find(wanted);
        return found ? *found : none;
    }
    Record* Find(Wanted wanted, const typename detail::MemberOf<decltype(identity)>::Value&... which) const {
        for (const Held& record : Group(wanted))
            if ((true && ... && bool((*record).*identity == which))) return record.Get();
        return nullptr;
    }
    bool Remove(Wanted wanted, const typename detail::MemberOf<decltype(identity)>::Value&... which) {
        const Record* gone = Find(wanted, which...);
        return gone && std::erase_if(groups[wanted], [=](const Held& record) { return record.Get() == gone; });
    }
    RecordList<Record> All() const {
        RecordList<Record> all;
        for (const auto& [id, list] : groups) all.insert(all.end(), list.begin(), list.end());
        return all;
    }
    template <class Action>
    void ForEachGroup(Action action) const {
        for (const auto& [id, list] : groups) action(list);
    }

private:
    static auto Same(RecordList<Record>& list, const Record& wanted) {
        return std::ranges::find_if(
            list, [&](const Held& kept) { return (true && ... && bool((*kept).*identity == wanted.*identity)); });
    }
    platform::OrderedMap<Key, RecordList<Record>> groups;
};
