#pragma once
#include "client/model/Records.h"

// Requests to join or invitations, the newest last: one for each guild, union or character, by a column of the letter
// within the record.
//
//     JoinList<&GuildRequireInfoForGuild::GuildRequireInfo, &GuildRequireInfo::Cuid> requests;
template <auto letter, auto key>
class JoinList {
public:
    using Record = typename detail::MemberOf<decltype(letter)>::Owner;
    using Held = protocol::Shared<Record>;

    const RecordList<Record>& All() const { return all; }
    Record* Find(uint64_t wanted) const {
        for (const Held& record : all)
            if (KeyOf(*record) == wanted) return record.Get();
        return nullptr;
    }

    void Set(const RecordList<Record>& list) {
        all.clear();
        for (const Held& record : list) Put(record);
    }
    // Takes over every field, so that who holds the record sees its new values. Answers whether it is the first for its
    // key.
    bool Keep(const Held& fresh) {
        Record* held = fresh ? Find(KeyOf(*fresh)) : nullptr;
        if (!held) return Put(fresh);
        *held = *fresh;
        return false;
    }
    // A new record takes the place of the old one.
    bool Put(const Held& fresh) {
        if (!fresh) return false;
        for (Held& record : all) {
            if (KeyOf(*record) != KeyOf(*fresh)) continue;
            record = fresh;
            return false;
        }
        all.push_back(fresh);
        return true;
    }
    void Remove(uint64_t wanted) {
        std::erase_if(all, [=](const Held& record) { return KeyOf(*record) == wanted; });
    }
    void Clear() { all.clear(); }

private:
    static uint64_t KeyOf(const Record& record) { return (*(record.*letter)).*key; }

    RecordList<Record> all;
};
