/*
 * Lets people speak when the main player moves near them. Cache sorts the speech rows into groups
 * and makes a speaker of each known person who can open one, so without it Start finds nobody and
 * returns. A move leads through LookAround to Start, which checks the person's rest, ends an older
 * talk with that person in it, has Pick choose the lines and runs Speak to say them in turn. The
 * speakers remember rests and last groups, while the running list holds talks that can be stopped.
 */
#include "world/people/NpcMgr.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/time/ServerTime.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Npc_SpeakDirectTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "rules/quest/QuestRecords.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Random;

namespace {

using Line = const Npc_SpeakDirectTable*;

// A condition outside the three named ones counts as met: 0 or 4 gives true whatever the value.
// Level 1 with value 30 passes from level 30 on.
bool isDirectCondition(uint32_t condition, uint32_t value) {
    enum : uint32_t { Level = 1, Class, Quest };
    if (condition == Level) return NetData::GetCharInfoCurrentLevel() >= value;
    if (condition == Class) return CharacterMgr::isMainPlayerClassType(value);
    return condition != Quest || UIQuestHelper::isComplete(value);
}

class Talks final : public Immortal<Talks> {
public:
    void Cache();
    void Start(uint32_t npcTid);
    // Ends the talks only. The rests in speakers stay, so whoever has just spoken still has to
    // wait.
    void Clear() {
        for (Talk& talk : running) talk.routine.Stop();
        running.clear();
    }
    // Keeps the row and sets the rest back to defaults, so an earlier login's waiting times and
    // last groups don't carry over.
    void BeginAnew() {
        for (auto& [npcTid, speaker] : speakers) speaker = {speaker.row, {}};
    }

private:
    struct Speaker {
        const Npc_InfoTable* row = nullptr;
        platform::DateTime next;  // not before that
        // 0 stands for none yet; Pick skips group 0, so it can't match a real group.
        uint32_t lastGroup = 0;
        // With -1 the first look passes even at clock time 0, since -1 + 1 is not above 0.
        double lookedAt = -1;
    };
    struct Talk {
        platform::RoutineHandle routine;
        std::vector<uint32_t> people;
    };

    void Listen() override {
        // Moves of other units are ignored, so a person who walks up to a standing player starts
        // nothing by that.
        EventListner::RegisterListner(events::OnUnitMoveCheck, {this, [this](const platform::Ref<UnitBase>& unit) {
                                                                    if (unit && unit->isMainPlayer()) LookAround();
                                                                }});
    }
    void LookAround();
    std::vector<Line> Pick(Speaker& speaker) const;
    platform::Routine Speak(std::vector<Line> lines, float keepTime);

    platform::OrderedMap<uint32_t, std::vector<Line>> groups;
    platform::OrderedMap<uint32_t, Speaker> speakers;
    std::vector<Talk> running;
};

void Talks::Cache() {
    enum : uint32_t { Alone = 1, Together };
    if (!groups.IsEmpty()) return;
    for (const auto* row : gamedata::All<Npc_SpeakDirectTable>()) {
        if (row->SpeakType == Together && !row->SpeakList) continue;
        // Only whoever has the first line opens a talk. A person who merely answers gets no
        // speaker from that row, but the line still joins the group below.
        const bool begins = row->SpeakType == Alone || (row->SpeakType == Together && row->SpeakList == 1);
        const auto* person = begins ? gamedata::Find<Npc_InfoTable>(row->Npc) : nullptr;
        if (person) speakers.Add(row->Npc, Speaker{person, {}});
        groups[row->SpeakGroup].push_back(row);
    }
    // Speak follows this order; the stable sort leaves lines with equal numbers as the table has
    // them.
    for (auto& [group, lines] : groups) std::ranges::stable_sort(lines, {}, [](Line line) { return line->SpeakList; });
}

// Once a second at most for each person; the way on foot is only asked for where the straight one is short enough.
void Talks::LookAround() {
    for (const UnitBase* unit : CharacterMgr::GetUnitList()) {
        const Npc_InfoTable* row = unit->GetNpcData();
        Speaker* speaker = row ? speakers.Find(row->TID) : nullptr;
        if (!speaker || speaker->lookedAt + 1 > platform::Clock::Time()) continue;
        const float reach = float(row->SpeakRange) / 100;
        if (CharacterMgr::GetTargetDistance_MainPlayer(unit->Position()) > reach) continue;
        // Set only once the straight distance fits, so people farther off are measured again at
        // the next move, without the wait of a second.
        speaker->lookedAt = platform::Clock::Time();
        if (CharacterMgr::GetTargetNavDistance_MainPlayer(unit->Position()) <= reach) Start(row->TID);
    }
}

// The lines of one of the person's groups that has something to say now, another one than last time if there is one.
std::vector<Line> Talks::Pick(Speaker& speaker) const {
    // Groups that fit now, with last time's group kept apart in same as the fallback.
    std::vector<std::vector<Line>> fitting, same;
    for (const uint32_t group : speaker.row->SpeakGroup) {
        const std::vector<Line>* lines = group ? groups.Find(group) : nullptr;
        if (!lines) continue;
        std::vector<Line> said;
        for (Line line : *lines)
            if (isDirectCondition(line->DirectCondition, line->DirectConditionValue)) said.push_back(line);
        // Empty groups are left out here, which is why front() below has a line to read.
        if (!said.empty()) (group == speaker.lastGroup ? same : fitting).push_back(std::move(said));
    }
    if (fitting.empty()) fitting = std::move(same);
    if (fitting.empty()) return {};
    std::vector<Line> chosen = std::move(fitting[size_t(Random::Range(0, int(fitting.size())))]);
    speaker.lastGroup = chosen.front()->SpeakGroup;
    return chosen;
}

void Talks::Start(uint32_t npcTid) {
    Speaker* speaker = speakers.Find(npcTid);
    const platform::DateTime now = ServerTime::Now();
    if (!speaker || speaker->next > now || speaker->row->SpeakGroup.empty()) return;
    const auto& rest = speaker->row->SpeakCoolTime;
    // Hundredths of a second: 1000 and 3000 give a rest of 10 to 30 seconds, and 1000 alone gives
    // exactly 10.
    const float seconds = Random::Range(float(rest.Get(0)), float(rest.Get(1, rest.Get(0)))) / 100;
    // Set before the lines are picked, so a person with nothing to say now isn't asked again until
    // the rest is over. It counts from the start of the talk, not its end.
    speaker->next = now.AddSeconds(double(seconds));
    // Drops finished talks and stops those this person takes part in; everyone in a stopped talk
    // falls silent, not just this person.
    std::erase_if(running, [&](Talk& talk) {
        if (!talk.routine.IsRunning()) return true;
        if (!std::ranges::count(talk.people, npcTid)) return false;
        talk.routine.Stop();
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->GetNpcData() && std::ranges::count(talk.people, unit->GetCid())) ports::FallSilent(*unit);
        return true;
    });
    std::vector<Line> lines = Pick(*speaker);
    if (lines.empty()) return;
    Talk talk;
    // Has to come before the lines are moved into Speak.
    for (Line line : lines) talk.people.push_back(line->Npc);
    talk.routine = Run(Speak(std::move(lines), float(speaker->row->SpeakKeepTime) / 100));
    running.push_back(std::move(talk));
}

// Takes the lines by value, because the routine outlives the call that started it. Units are
// looked up anew for each line; if the speaker is gone, the line is skipped but its wait still
// passes.
platform::Routine Talks::Speak(std::vector<Line> lines, float keepTime) {
    for (Line line : lines) {
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->GetNpcData() && unit->GetCid() == line->Npc)
                ports::Say(*unit, GameCoreGroupLowData::GetLocaleByTid(line->SpeakLocale), keepTime);
        const float delay = float(line->SpeakDelayTime) / 100;
        // The delay follows its line, and whatever exceeds the keep time counts twice: delay 5
        // with keep time 3 waits 5 + 2 = 7 seconds, delay 2 waits just 2.
        co_await platform::Seconds(double(delay + std::max(0.f, delay - keepTime)));
        co_await platform::FixedStep();
    }
}

}  // namespace

void NpcMgr::CachingNpcSpeakDirectTable() { Talks::instance()->Cache(); }
void NpcMgr::StartTalk(uint32_t npcTid) { Talks::instance()->Start(npcTid); }
static LoginHook beginAnew{LoginHook::Before, [](auto&) {
                               // Existing instead of instance, so that a login doesn't create the
                               // talks merely to reset them.
                               if (Talks* talks = Talks::Existing()) talks->BeginAnew();
                           }};

void NpcMgr::Clear() {
    if (Talks* talks = Talks::Existing()) talks->Clear();
}
