// Who has a name over the head: targets and who was scanned, whom the player just hurt, and whoever the options name.
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/social/Party.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "client/time/QuestReset.h"
#include "core/ExpiringMap.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Config.h"
#include "hud/units/UIUnitNameUI.h"
#include "platform/base/OrderedMap.h"
#include "rules/quest/QuestEvents.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

// Holds a plate per unit, keyed by suid, and decides anew at each Refresh whether the unit still
// deserves it. Events, ports and hits don't add or remove plates by their own rules: they lead to
// Refresh, which asks Deserves and then withdraws, redraws or creates.
class UIUnitNameMgr final : public Immortal<UIUnitNameMgr> {
public:
    void Refresh(UnitBase& unit) {
        if (!Deserves(unit)) return WithDrawName(unit.GetSuid());
        // Find gives null both for a missing entry and for one whose reference yields nothing, so
        // in either case a new plate is built and takes over the entry.
        if (UIUnitNameUI* plate = Find(unit.GetSuid())) return plate->Refresh();
        ui::Node* frame = UIMgr::GetUIUnitNameListParent();
        if (!frame) return;
        auto* plate = frame->Add<UIUnitNameUI>("UnitNameUI");
        // Noted before Init, so that a Refresh of the same unit during Init would find this plate
        // and not add a second.
        plates.Set(unit.GetSuid(), plate);
        plate->Init(unit);
    }
    void WithDrawName(uint64_t suid) {
        if (UIUnitNameUI* plate = Find(suid)) ui::Node::Remove(plate);
        plates.Remove(suid);
        // The unit may have left already. If it's still there, its quest effect is told that
        // neither a name nor a number stands above it.
        if (UnitBase* unit = CharacterMgr::GetUnit(suid)) unit->SetFxQuestEffectPosition(false, false);
    }
    // Whom the player hurts shows its name for a while.
    void TakeDamage(UnitBase& unit) {
        const double seconds = GameCoreGroupLowData::GetConfigValue1_Tid(config::SecondsWithNamePlateAfterHit);
        if (seconds <= 0) return;
        // Has to be asked before Set, which would make it true. Later hits only set the time again
        // and cost no redraw.
        const bool isNew = !hurt.Has(unit.GetSuid());
        hurt.Set(unit.GetSuid(), seconds);
        if (isNew) Refresh(unit);
        // One routine serves all the hurt. It ends once nobody is left, so the next hit has to
        // start it again.
        if (!IsRunning("hurt")) Run(ForgetHurt(), "hurt");
    }

private:
    // Sorts events by whom they can concern: everyone for options and scans, units with NPC data
    // for quests, levels and tutorials, and units with a cuid for guild changes.
    void Listen() override {
        const auto all = [this] { RefreshAll([](const UnitBase&) { return true; }); };
        const auto people = [this] { RefreshAll([](const UnitBase& unit) { return bool(unit.GetNpcData()); }); };
        const auto players = [this] { RefreshAll([](const UnitBase& unit) { return unit.GetCuid() != 0; }); };
        EventListner::RegisterListner(events::OnUnitNameSettingPanelGame, {this, all});
        EventListner::RegisterListner(events::HudUnitScanEvent, {this, all});
        EventListner::RegisterListner(events::OnQuestTalkNPCEvent, {this, people});
        EventListner::RegisterListner(events::OnNotiLevelUp, {this, people});
        EventListner::RegisterListner(events::RepeatQuestRecordDayResetEvent, {this, people});
        EventListner::RegisterListner(events::StartTutorial, {this, [people](uint32_t) { people(); }});
        EventListner::RegisterListner(events::TutorialEnded, {this, people});
        EventListner::RegisterListner(NetData::GuildChangeEvent, {this, players});
        EventListner::RegisterListner(events::OnTutorialNPCTalkEvent, {this, VisitPerson});
        EventListner::RegisterListner(events::UnitGone, {this, [this](const platform::Ref<UnitBase>& unit) {
                                                             if (unit) hurt.Remove(unit->GetSuid());
                                                             if (unit) WithDrawName(unit->GetSuid());
                                                         }});
    }
    // Takes the NPC's table id and compares it with the units' cid. If several units match, the
    // last one visited is taken.
    static void VisitPerson(uint32_t npcTid) {
        UnitBase* player = CharacterMgr::m_MainPlayer.Get();
        UnitBase* person = nullptr;
        CharacterMgr::ForEachUnit([&](UnitBase& unit) {
            if (unit.GetNpcData() && unit.GetCid() == npcTid) person = &unit;
        });
        if (player && person) player->OnFindNPCEvent(*person);
    }
    template <class Which>
    void RefreshAll(Which which) {
        // Units still initialising are passed over; they get a plate only by a later Refresh.
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->InitDone() && which(*unit)) Refresh(*unit);
    }
    UIUnitNameUI* Find(uint64_t suid) {
        const ui::NodeRef* plate = plates.Find(suid);
        return plate ? static_cast<UIUnitNameUI*>(plate->Get()) : nullptr;
    }

    static bool IsToBeVisited(const UnitBase& person) {  // by a tour, which points at the name
        const TutorialMgr* tours = TutorialMgr::Existing();
        return tours && tours->isContainsNPCTalkTutorial(person.GetCid());
    }
    // The order of the tests matters. An NPC whom the option or a tour names keeps its plate even
    // when it isn't usable, while any other unit loses it then. With the option off, an NPC can
    // still earn a plate as a target, by the scan or by being hurt.
    bool Deserves(const UnitBase& unit) const {
        const auto& options = SettingDataSet::GetSettingPanelData().gameData.character;
        if (unit.GetUnitType() == eUnitType::AbilityObject) return false;
        if (unit.GetUnitType() == eUnitType::Npc && (options.showNPCName || IsToBeVisited(unit))) return true;
        if (!unit.Usable()) return false;
        if (unit.isMainPlayer() || CharacterMgr::isMainPlayerTargets(unit)) return true;
        if (CharacterMgr::GetScanUnitIndex(unit.GetSuid()) != -1 || hurt.Has(unit.GetSuid())) return true;
        return unit.GetUnitType() == eUnitType::Player && options.showOtherName;
    }

    platform::Routine ForgetHurt() {
        while (!hurt.IsEmpty()) {
            co_await platform::Seconds(1);
            // Looks once a second, so a name may stay up to about a second longer than configured.
            // It calls Refresh and not WithDrawName, because the unit may meanwhile be a target or
            // have a scan number.
            hurt.Expire([this](uint64_t suid) {
                if (UnitBase* unit = CharacterMgr::GetUnit(suid)) Refresh(*unit);
            });
        }
    }

    platform::OrderedMap<uint64_t, ui::NodeRef> plates;  // by actor
    ExpiringMap<uint64_t> hurt;
};

UIUnitNameMgr& names() { return *UIUnitNameMgr::instance(); }

// Lets other code reach the manager through ports. The manager is asked for inside each lambda,
// thus at the call and not while the bindings are set up.
platform::Bind bindings[] = {
    {ports::RefreshUnitName, [](UnitBase& unit) { names().Refresh(unit); }},
    {ports::WithDrawName, [](uint64_t suid) { names().WithDrawName(suid); }},
    {ports::RefreshNamePlate,
     [](uint64_t cuid) {
         // This port gets a cuid, while plates go by suid, so the unit has to be looked up first.
         if (UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid)) names().Refresh(*unit);
     }},
};

}  // namespace

void ShowNameOfHurt(UnitBase& unit) { names().TakeDamage(unit); }
