#include "features/social/mail/UIMailPopupWrite.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/items/Items.h"
#include "client/model/social/Friends.h"
#include "client/requests/Social.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/GuildLists.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RankMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

// Of the configuration: how many a day, and what one costs.
struct Postage {
    uint32_t most, item, count;
};
constexpr Postage kPersonal{config::PersonalNotesADay, config::PersonalNoteCostItem, config::PersonalNoteCostCount},
    kToGuild{config::GuildNotesADay, config::GuildNoteCostItem, config::GuildNoteCostCount};

const ui::LayoutFile row{"UIMailPopUPSlot", R"(
    size  0x46
    fill  0,0   rowBtn~plate
    left  14,0  row 10  rankMark~text.value 80x26 guildMark@28 classIcon@30~medal nameText~text.name
)"};

// Somebody to write to; a press fills in the name.
struct MailPopupSlotData {
    std::string name;
    uint32_t characterTid = 0;  // 0: a guild
    uint32_t ranking = 0, markBack = 0, markIcon = 0;
};
struct UIMailPopUPSlot : ui::View {
    void SetData(const MailPopupSlotData& data, platform::Callback<void(const std::string&)> choose) {
        classIcon.SetActive(data.characterTid != 0);
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(data.characterTid));
        rankMark.SetActive(!data.characterTid);
        rankMark.Set(data.ranking);
        guildMark.SetActive(!data.characterTid);
        guildMark.Show(data.markBack, data.markIcon);
        nameText.SetPlain(data.name);
        rowBtn.SetRole(ui::Role::WholeRow);
        rowBtn.OnClick(ui::Sound::Select, [name = data.name, choose = std::move(choose)] { choose(name); });
    }
    RankMark rankMark{this, "rankMark"};
    ui::Icon classIcon{this, "classIcon"};
    GuildMark guildMark{this, "guildMark"};
    ui::Text nameText{this, "nameText"};
    ui::Button rowBtn{this, "rowBtn"};
};

}  // namespace

class UIMailPopupWrite : public UIBasePanel {
public:
    UIMailPopupWrite() : UIBasePanel({.form = Form::Window, .width = 500, .dock = ui::Dock::Left}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        listTab.OnSelect([this](int) { Refresh(); });
        titleInput.SetLimit(Letters::MostTitleLetters());
        bodyInput.SetLimit(int(ConfigNumber(config::MostLettersOfNote)));
        bodyInput.SetLines(true);
        sendBtn.OnClick(ui::Sound::Press, [this] { Send(); });
        RefreshOn(events::MailPopupWriteUpdateEvent, events::FriendsUpdate, events::NewDay, NetData::GuildChangeEvent);
    }
    // Also while it is open: "Write" goes on with begun words, an answer asks before it takes their place.
    void LateInit(NoteDraft draft) {
        if (!IsBegun()) return Begin(draft);
        const bool isSame = recipientInput.Value() == draft.recipient && titleInput.Value() == draft.title;
        if (draft.recipient.empty() || isSame) return;
        UIPopUp::SetPopup(GetLocaleByTid("MailUI_020"), PopUpBtnStyle::YESNO, {this, [this, draft] {
                                                                                   Begin(draft);
                                                                                   Refresh();
                                                                               }});
    }

    void Refresh() override {
        const auto& limits = NetData::GetNoteLimitData();
        const auto count = [](const char* key, const Postage& postage, uint32_t sent) {
            const uint32_t most = ConfigNumber(postage.most);
            return Format("{0} ({1}/{2})", GetLocaleByTid(key), most - std::min(most, sent), most);
        };
        kindTab.SetNames({count("CommonUI_1781", kPersonal, limits.TodaySendCnt),
                          count("CommonUI_1782", kToGuild, limits.TodayGuildSendCnt)},
                         [this](int to) { Select(to == 1); });
        kindTab.SelectSilent(isToGuild);
        recipientText.SetKey(isToGuild ? "CommonUI_1667" : "CommonUI_1664");
        recipientInput.SetPlaceholder(GetLocaleByTid(isToGuild ? "CommonUI_1668" : "CommonUI_1665"));
        noticeText.SetKey(isToGuild ? "CommonUI_1669" : "CommonUI_1666");

        const Postage& postage = isToGuild ? kToGuild : kPersonal;
        const uint32_t sent = isToGuild ? limits.TodayGuildSendCnt : limits.TodaySendCnt;
        const uint32_t item = ConfigNumber(postage.item), price = ConfigNumber(postage.count);
        const uint64_t owned = NetData::GetStackableItemCount(item);
        cost.Init({item, price, owned, true});
        sendBtn.SetInteractable(!asking && sent < ConfigNumber(postage.most) && owned >= price);
        ShowRecipients();
    }

private:
    void Begin(const NoteDraft& draft) {
        isToGuild = draft.tab == MailTab::GUILD_MSG;
        recipientInput.Set(draft.recipient);
        titleInput.Set(draft.title);
        bodyInput.Set("");
        begun = {draft.tab, recipientInput.Value(), titleInput.Value()};
        listTab.SelectSilent(0);
    }
    bool IsBegun() const {
        return recipientInput.Value() != begun.recipient || titleInput.Value() != begun.title ||
               !bodyInput.Value().empty();
    }

    void Select(bool toGuild) {
        if (isToGuild != toGuild) Begin({toGuild ? MailTab::GUILD_MSG : MailTab::PERSONAL_MSG, {}, {}});
        listTab.SelectSilent(0);
        Refresh();
    }

    static UIGuildManager::GuildRankings Ranked() {
        auto guilds = UIGuildManager::GetGuildRankingData();
        std::ranges::stable_sort(guilds, {}, [](const auto& guild) { return uint32_t(guild->Ranking); });
        return guilds;
    }
    std::vector<MailPopupSlotData> Recipients(bool second) const {
        std::vector<MailPopupSlotData> rows;
        if (isToGuild && second) {
            for (const auto& guild : NetData::GetGuildAlertDatas())
                rows.push_back({guild->GuildName, 0, guild->GuildRanking, guild->MarkBackId, guild->MarkIconId});
            std::ranges::stable_sort(rows, {}, &MailPopupSlotData::ranking);
        } else if (isToGuild) {
            const NetData::GuildData& own = NetData::GetGuildData();
            if (own.Gsn) rows.push_back({own.Name, 0, own.GuildRanking, own.MarkBackgroundId, own.MarkIconId});
            for (const auto& guild : Ranked())
                rows.push_back({guild->GuildName, 0, guild->Ranking, guild->MarkBackId, guild->MarkIconId});
        } else if (second) {
            for (const auto& each : NetData::GetAlertInfos())
                if (!each->StateType) rows.push_back({each->NickName, each->Cid});
        } else {
            for (const auto& each : NetData::GetFriendDataMsgs())
                if (!each->StateType) rows.push_back({each->NickName, each->CharacterTid});
        }
        return rows;
    }
    void ShowRecipients() {
        const int selected = std::max(0, listTab.Selected());
        if (isToGuild)
            listTab.SetKeys({"CommonUI_0167", "CommonUI_0168"}, [this](int) { ShowRecipients(); });
        else
            listTab.SetKeys({"CommonUI_0164", "CommonUI_0165"}, [this](int) { ShowRecipients(); });
        listTab.SelectSilent(selected);
        const auto rows = Recipients(selected == 1);
        emptyText.SetActive(rows.empty());
        const int count = int(rows.size());
        recipientScroll.SetScrollItems(
            count,
            [this, rows](int at, UIMailPopUPSlot& slot) {
                slot.SetData(rows[size_t(at)], [this](const std::string& name) { recipientInput.Set(name); });
            },
            false);
    }

    // The form is emptied once the note is on its way.
    void Send() {
        const auto isBlank = [](const ui::InputField& field) { return platform::Trimmed(field.Value()).empty(); };
        if (isBlank(recipientInput)) return UIMgr::Say(isToGuild ? "MailUI_014" : "CommonUI_0405");
        if (isBlank(titleInput)) return UIMgr::Say("MailUI_015");
        if (isBlank(bodyInput)) return UIMgr::Say("MailUI_016");
        const auto done = [this](const auto& reply) {
            if (!reply) return;
            Begin({isToGuild ? MailTab::GUILD_MSG : MailTab::PERSONAL_MSG, {}, {}});
            UIPopUp::SetPopup(GetLocaleByTid("MailUI_019"), PopUpBtnStyle::OK);
        };
        const std::string &to = recipientInput.Value(), &title = titleInput.Value(), &body = bodyInput.Value();
        if (isToGuild)
            asking.Run([&] { return MClient::OnReqSendGuildNote(to, title, body); }, done);
        else
            asking.Run([&] { return MClient::OnReqSendNote(to, title, body); }, done);
    }

    ui::Text title{this, "title", "CommonUI_1780"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs kindTab{this, "kindTab"};
    ui::Group noteSide{this, "noteSide"};
    ui::Text recipientText{noteSide, "recipientText", "CommonUI_1664"};
    ui::InputField recipientInput{noteSide, "recipientInput"};
    ui::Text subjectText{noteSide, "subjectText", "CommonUI_0163"};
    ui::InputField titleInput{noteSide, "subjectInput", "CommonUI_1670"};
    ui::InputField bodyInput{noteSide, "bodyInput", "CommonUI_1671"};
    UISimpleCostGroup cost{noteSide, "cost"};
    ui::Group listSide{this, "listSide"};
    ui::Tabs listTab{listSide, "listTab"};
    RondoRect<UIMailPopUPSlot> recipientScroll{listSide, "recipientScroll"};
    ui::Text emptyText{listSide, "emptyText", "CommonUI_1783"};
    ui::Text noticeText{this, "noticeText", "CommonUI_1666"};
    ui::Button sendBtn{this, "sendBtn", "CommonUI_0166"};
    NoteDraft begun;  // as the form was before anybody wrote in it
    bool isToGuild = false;
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIMailPopupWrite> factory;
