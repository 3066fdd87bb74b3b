// Friends, and players whose coming and going one watches.
#include <algorithm>

#include "client/model/social/Friends.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Social.h"
#include "client/time/ServerTime.h"
#include "features/social/friends/Requests.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/IconNames.h"
#include "rules/texts/TimeTexts.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Social.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

// Declared ahead because UIFriendPanel opens and closes this panel, while the class itself follows
// further down.
class UIFriendApplicationPanel;

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eRelationState;

namespace {

// For somebody who is here the moment is ignored. Otherwise the text comes from the seconds since
// then by server time, so a wrong clock on this machine doesn't distort it: a moment 90 seconds
// before ServerTime::Now() gives 90.
std::string LastSeen(bool isHere, int64_t moment) {
    if (isHere) return std::string(GetLocaleByTid("CommonUI_0035"));
    return StringHelper::GetLastTimeStringBySecondes(
        int64_t((ServerTime::Now() - ServerTime::ToDatatime(moment)).TotalSeconds()));
}

// A row for one friend. The buttons are wired once and read cuid and name when pressed, so SetData
// must replace both whenever the row gets another friend.
struct UIFriendSlot : ui::View {
    UIFriendSlot() {
        partyBtn.OnClick(ui::Sound::Press, [this] {
            UIPartyManager::DoRequestInvitePartyMember(name, true, UIPartyManager::TellInvited(name));
        });
        whisperBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIChatPanel>(false, name); });
        teleportBtn.OnClick(ui::Sound::Press, [this] { Teleport(); });
        deleteBtn.OnClick(ui::Sound::Press, [this] {
            // Fills the question only, beside the number of friends deleted today. After three
            // deletions the text gets 3 and 20.
            constexpr int kADay = 20;
            // The id is copied into the answer's callback. Were it read from the row on a yes, a
            // refresh in between could have put another friend there, and the wrong one would be
            // deleted.
            UIPopUp::SetPopup(GetLocaleFormatByTid("CommonUI_1199", StringHelper::WithoutTags(name),
                                                   NetData::GetFriendTodayDeleteCnt(), kADay),
                              PopUpBtnStyle::YESNO, {Life(), [cuid = cuid] { MClient::OnReqFriendDelete(cuid); }});
        });
    }
    void SetData(const NetData::FriendDataMsgData& to) {
        cuid = to.Cuid;
        name = to.NickName;
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(to.CharacterTid));
        nameText.SetPlain(name);
        lastText.Set(LastSeen(to.GamePlaying, to.LastConnDT));
        lastText.SetColor(to.GamePlaying ? ui::colour::kGood : ui::colour::kSoft);
        // These three need a friend who is in the game right now. Deleting works for absent
        // friends too, so deleteBtn isn't among them.
        for (ui::Button* button : {&partyBtn, &whisperBtn, &teleportBtn}) button->SetInteractable(to.GamePlaying);
        // Bound to this cuid, so the badge is shown for this friend and not for the whole content
        // type.
        UIMgr::CreateReddotObject(&classIcon, {eReddotContentsType::Friend}, {cuid});
    }

private:
    void Teleport() {
        // The request goes out from the callback only, and only if the cost can be paid. As with
        // deleting, the id is copied so that a refilled row can't change the destination.
        UIPopUp::SetCostPopup(GetLocaleFormatByTid("CommonUI_0417", StringHelper::WithoutTags(name)),
                              {.itemTid = ConfigNumber(config::FriendTeleportCostItem),
                               .itemCnt = ConfigNumber(config::FriendTeleportCostCount),
                               .isNotEnoughItemCountMsg = true,
                               .isShowMyCostItem = true},
                              {Life(), [cuid = cuid](bool isEnough) {
                                   if (isEnough)
                                       UITeleportHelper::StartTeloeportEvent(MClient::OnReqTeleportToFriend(cuid));
                               }});
    }

    uint64_t cuid = 0;
    std::string name;
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, lastText{this, "lastText"};
    ui::Button partyBtn{this, "partyBtn", "CommonUI_0043"}, whisperBtn{this, "whisperBtn", "CommonUI_0041"},
        teleportBtn{this, "teleportBtn", "CommonUI_0044"}, deleteBtn{this, "deleteBtn"};
};

// A row for one watched player, built like UIFriendSlot but with deletion as its one action.
// Presence is shown in the warning colour here, not in the good one.
struct UIAlertListSlot : ui::View {
    UIAlertListSlot() {
        deleteBtn.OnClick(ui::Sound::Press, [this] {
            UIPopUp::SetPopup(GetLocaleFormatByTid("CommonUI_1208", StringHelper::WithoutTags(name)),
                              PopUpBtnStyle::YESNO, {Life(), [cuid = cuid] { MClient::OnReqAlertDelete(cuid); }});
        });
    }
    void SetData(const NetData::AlertData& to) {
        cuid = to.Cuid;
        name = to.NickName;
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(to.Cid));
        nameText.SetPlain(name);
        lastText.Set(LastSeen(to.GamePlaying, to.LastConnDT));
        lastText.SetColor(to.GamePlaying ? ui::colour::kWarn : ui::colour::kSoft);
    }

private:
    uint64_t cuid = 0;
    std::string name;
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, lastText{this, "lastText"};
    ui::Button deleteBtn{this, "deleteBtn", "CommonUI_0032"};
};

// Leaves out records whose StateType isn't 0, so the number can be lower than the rows on show: 12
// records with one of another state give 11.
int Counted(const auto& records) {
    return int(std::ranges::count_if(records, [](const auto& record) { return record->StateType == 0; }));
}
// Those who are here first, then who was here last.
auto Sorted(auto records) {
    // Pairs compare presence first and the date second, and greater turns both round. Absent since
    // 500, present since 100 and absent since 900 become 100, 900, 500. Equal pairs keep their
    // order. The records were taken by value, so the caller's list isn't rearranged.
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) {
        return std::pair(bool(record->GamePlaying), int64_t(record->LastConnDT));
    });
    return records;
}
// Goes by direction alone and, unlike Counted, doesn't look at StateType.
int SentCount() {
    const auto requests = NetData::GetFriendReadyDataMsgs();
    return int(std::ranges::count_if(
        requests, [](const auto& request) { return request->RelationState == eRelationState::RelationState_Invite; }));
}

}  // namespace

// One window with two tabs, friends and watched players. Refresh builds everything from NetData,
// and the handlers for server answers only change that data and send FriendsUpdate, so no row is
// ever altered by the answer itself.
class UIFriendPanel : public UIBasePanel {
public:
    UIFriendPanel() : UIBasePanel({.form = Form::Window, .width = 740, .dock = ui::Dock::Right}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        applicationsBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIFriendApplicationPanel>(); });
        addFriendBtn.OnClick(ui::Sound::Press, [this] {
            // Checked before the question opens, so that nobody types a name for a request that
            // can't be sent. Received requests don't count against this limit.
            if (SentCount() >= int(ConfigNumber(config::MostFriendRequests))) return UIMgr::Refuse("CommonUI_1202");
            Ask("CommonUI_1203", UILogic::TryFriendRequireAdd);
        });
        addAlertBtn.OnClick(ui::Sound::Press, [this] { Ask("CommonUI_1205", UILogic::TryAlertAdd); });
        UIMgr::CreateReddotObject(&applicationsBtn, {eReddotContentsType::FriendInvited});
        RefreshOn(events::FriendsUpdate);
    }
    // Each opening starts with the friends, whichever tab was shown last.
    void LateInit() { showsWatched = false; }
    void Close(float delayTime = 0) override {
        // Closing counts as having seen the new friends. The badges stay while the window is open,
        // so one can still find whom they are for.
        ReddotMgr::AllRemoveReddotContentsValue(eReddotContentsType::Friend);
        UIMgr::Close<UIFriendApplicationPanel>();
        UIBasePanel::Close(delayTime);
    }

    void Refresh() override {
        const auto friends = Sorted(NetData::GetFriendDataMsgs());
        const auto watched = Sorted(NetData::GetAlertInfos());
        // Gives the tab's text, its count and its limit: 12 counted records and a limit of 50 end
        // in (12/50).
        const auto count = [](const char* key, const auto& records, uint32_t most) {
            return Format("{0} ({1}/{2})", GetLocaleByTid(key), Counted(records), ConfigNumber(most));
        };
        // Set on each refresh because the names carry the counts. The callback gets 0 for friends
        // and 1 for the watched.
        friendTab.SetNames({count("CommonUI_0164", friends, config::MostFriends),
                            count("CommonUI_0165", watched, config::MostAlertTargets)},
                           [this](int to) {
                               showsWatched = to == 1;
                               Refresh();
                           });
        // Must not run the callback above: that one calls Refresh, and the two would call each
        // other without end. The bool serves as the tab's number.
        friendTab.SelectSilent(showsWatched);
        // Counts both directions, so the button also works when there are only requests the player
        // has sent.
        const int requests = Counted(NetData::GetFriendReadyDataMsgs());
        applicationsBtn.Set(Format("{0} ({1})", GetLocaleByTid("CommonUI_1758"), requests));
        applicationsBtn.SetInteractable(requests > 0);
        addFriendBtn.SetInteractable(!NetData::IsFriendMaxCount());

        friendScroll.SetActive(!showsWatched);
        applicationsBtn.SetActive(!showsWatched);
        addFriendBtn.SetActive(!showsWatched);
        alertScroll.SetActive(showsWatched);
        addAlertBtn.SetActive(showsWatched);
        emptyText.SetActive(showsWatched ? watched.empty() : friends.empty());
        emptyText.SetKey(showsWatched ? "CommonUI_1760" : "CommonUI_1757");
        const int friendCount = int(friends.size()), watchedCount = int(watched.size());
        // The callback holds its own copy of the records. A row filled later, while scrolling,
        // thus still finds its index, even if NetData has changed since. The same goes for the
        // watched below.
        friendScroll.SetScrollItems(
            friendCount, [friends](int at, UIFriendSlot& slot) { slot.SetData(*friends[size_t(at)]); }, false);
        alertScroll.SetScrollItems(
            watchedCount, [watched](int at, UIAlertListSlot& slot) { slot.SetData(*watched[size_t(at)]); }, false);
    }

private:
    // Opens the same input popup for both kinds of adding. The name lives only as long as the
    // callback runs, so add must not keep the view it gets.
    void Ask(const char* question, void (*add)(std::string_view)) {
        UIPopUp::SetInputPopup(GetLocaleByTid(question), GetLocaleByTid("CommonUI_1204"),
                               {this, [add](std::string name) { add(name); }});
    }

    ui::Text title{this, "title", "CommonUI_0164"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs friendTab{this, "friendTab"};
    RondoRect<UIFriendSlot> friendScroll{this, "friendScroll"};
    RondoRect<UIAlertListSlot> alertScroll{this, "alertScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1757"};
    ui::Button applicationsBtn{this, "applicationsBtn", "CommonUI_1758"},
        addFriendBtn{this, "addFriendBtn", "CommonUI_1759"}, addAlertBtn{this, "addAlertBtn", "CommonUI_1761"};
    bool showsWatched = false;
};
static PanelFactory<UIFriendPanel> factory;

// ---- requests in both directions

namespace {

// A row for one request in either direction. Its three action buttons are wired in SetData and not
// in the constructor, because they need the OneRequest that the panel owns.
struct UIFriendApplicationListSlot : ui::View {
    UIFriendApplicationListSlot() {
        rowBtn.SetRole(ui::Role::WholeRow);
        rowBtn.OnClick([this] {
            // Only received requests carry a badge, so a press on a sent one has nothing to clear.
            if (isReceived) LookAtFriendRequest(cuid);
        });
    }
    void SetData(const NetData::FriendReadyDataMsgData& to, OneRequest& asking) {
        cuid = to.Cuid;
        // asking and request are caught by reference and used long after this call. That holds
        // because asking belongs to the panel and request names a lasting client function; a
        // lambda written in place at the call would be gone by the time of the press.
        const auto wire = [&](ui::Button& button, const auto& request) {
            // While a request is under way, rows are filled with all three buttons off, so no
            // second answer can be given.
            button.SetInteractable(!asking);
            button.OnClick(ui::Sound::Press, [this, &asking, &request] { asking.Run([&] { return request(cuid); }); });
        };
        wire(acceptBtn, MClient::OnReqFriendRequireAccept);
        wire(declineBtn, MClient::OnReqFriendRequireRefuse);
        wire(cancelBtn, MClient::OnReqFriendRequireCancel);
        isReceived = to.RelationState == eRelationState::RelationState_BeInvited;
        relationIcon.SetSprite(isReceived ? "call-received" : "call-made");
        requestText.Set(GetLocaleFormatByTid(isReceived ? "CommonUI_1206" : "CommonUI_1207",
                                             StringHelper::WithoutTags(to.NickName)));
        acceptBtn.SetActive(isReceived);
        declineBtn.SetActive(isReceived);
        cancelBtn.SetActive(!isReceived);
        // Has to follow wire, which may just have switched the button on. A full friend list
        // blocks accepting only; declining and cancelling still work.
        if (NetData::IsFriendMaxCount()) acceptBtn.SetInteractable(false);
        // The row may have shown a received request before, so a sent one must remove the badge
        // left on the icon.
        if (isReceived)
            UIMgr::CreateReddotObject(&relationIcon, {eReddotContentsType::FriendInvited}, {cuid});
        else
            UIMgr::ClearReddotObject(&relationIcon);
    }

private:
    uint64_t cuid = 0;
    bool isReceived = false;
    ui::Icon relationIcon{this, "relationIcon"};
    ui::Text requestText{this, "requestText"};
    ui::Button rowBtn{this, "rowBtn"};
    ui::Button declineBtn{this, "declineBtn", "CommonUI_0017"}, acceptBtn{this, "acceptBtn", "CommonUI_0018"},
        cancelBtn{this, "cancelBtn", "CommonUI_0026"};
};

}  // namespace

// Lists received and sent requests together. Its rows share one OneRequest, and the list is built
// anew on FriendsUpdate, which the answers to accept, decline and cancel send when they end a
// request.
class UIFriendApplicationPanel : public UIBasePanel {
public:
    UIFriendApplicationPanel() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        RefreshOn(events::FriendsUpdate);
    }
    void LateInit() {}
    void Refresh() override {
        const auto requests = NetData::GetFriendReadyDataMsgs();
        // Whatever isn't sent counts as received: 7 requests with 3 sent leave 4.
        const int sent = SentCount(), received = int(requests.size()) - sent;
        // The title sets the counted requests of both directions against both limits added up, so
        // limits of 30 and 20 would show 50. The two texts below take each direction with its own
        // limit.
        title.Set(Format("{0} ({1}/{2})", GetLocaleByTid("CommonUI_1762"), Counted(requests),
                         ConfigNumber(config::MostFriendRequestsReceived) + ConfigNumber(config::MostFriendRequests)));
        receivedCntText.Set(Format("{0}/{1}", received, ConfigNumber(config::MostFriendRequestsReceived)));
        sentCntText.Set(Format("{0}/{1}", sent, ConfigNumber(config::MostFriendRequests)));
        emptyText.SetActive(requests.empty());
        const int count = int(requests.size());
        // The records are copied into the callback, but asking is the panel's own, so a press in
        // one row holds back the others too.
        requestScroll.SetScrollItems(
            count,
            [this, requests](int at, UIFriendApplicationListSlot& slot) {
                slot.SetData(*requests[size_t(at)], asking);
            },
            false);
    }

private:
    ui::Text title{this, "title", "CommonUI_1762"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text receivedText{this, "receivedText", "CommonUI_0045"}, receivedCntText{this, "receivedCntText"};
    ui::Text sentText{this, "sentText", "CommonUI_1763"}, sentCntText{this, "sentCntText"};
    RondoRect<UIFriendApplicationListSlot> requestScroll{this, "requestScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1764"};
    // Calls Refresh so that the rows take over its state, since SetData is where the buttons are
    // switched on or off by it.
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIFriendApplicationPanel> applicationFactory;
