#pragma once
#include "features/guild/widgets/GuildRow.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Slider.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/Tabs.h"

// A text of the guild that some members may change. It is being written until its owner says that it was taken.
class EditedText {
public:
    EditedText(ui::InputField& field, ui::Button& editBtn, ui::Button& cancelBtn, int limit, const char* hint);
    void OnBegin(platform::Callback<void()> action) { begin = std::move(action); }
    void OnSave(platform::Callback<void(std::string)> action) { save = std::move(action); }
    void Show(std::string_view text, bool mayEdit);  // leaves alone what is being written
    void Cancel();
    void End() { SetEditing(false); }

private:
    void SetEditing(bool on);
    ui::InputField& field;
    ui::Button &editBtn, &cancelBtn;
    platform::Callback<void()> begin;
    platform::Callback<void(std::string)> save;
    const char* hint;  // what an empty one says to who may write it
    std::string shown;
    bool isEditing = false;
};

// A guild among few others, beside which nothing is done.
struct SmallGuildRow : ui::View {
    void Show(const GuildSummary& guild);
    RankMark rankText{this, "rankText"};
    GuildMark mark{this, "mark"};
    ui::Text nameText{this, "nameText"}, memberText{this, "memberText"};
    ui::Button pressBtn{this, "pressBtn"};
};

struct GuildHead : ui::View {
    using View::View;
    GuildMark mark{this, "mark"};
    ui::Text nameText{this, "nameText"}, levelText{this, "levelText"};
};

// What the guild is, what its members bring it each day, and the guilds that it keeps an eye on or is allied with.
class GuildInfoPage : public ui::View {
public:
    GuildInfoPage(Node* parent, const char* name);
    void Refresh();
    void Leave();  // another page or window comes

    ui::Section about{this, "about", "CommonUI_1304"};
    GuildHead head{about, "head"};
    ui::Gauge expGauge{about, "expGauge"};
    ui::Text masterInfo{about, "masterText", "GuildUI_003"}, masterValue{about, "masterValue"};
    ui::Text deputyInfo{about, "deputyText", "GuildUI_004"}, deputyValue{about, "deputyValue"};
    ui::Text rankInfo{about, "rankingText", "CommonUI_0002"};
    RankMark rankValue{about, "rankingValue"};
    ui::Text memberInfo{about, "membersText", "CommonUI_0003"}, memberValue{about, "membersValue"};
    ui::Text pointInfo{about, "pointsText", "GuildUI_017"}, pointValue{about, "pointsValue"};
    ui::Text presentInfo{about, "presentText", "GuildUI_015"}, presentValue{about, "presentValue"};
    ui::Text joinInfo{about, "joinTypeText", "CommonUI_0170"};
    ui::Choice joinType{about, "joinType"};
    ui::Button attendanceBtn{about, "attendanceBtn", "CommonUI_0208"},
        donationBtn{about, "donationBtn", "CommonUI_0021"};
    ui::Button rewardsBtn{about, "rewardsBtn", "GuildUI_016"}, benefitBtn{about, "benefitBtn", "GuildUI_008"};
    ui::Button buffBtn{about, "buffBtn", "GuildUI_027"}, markBtn{about, "markBtn", "GuildUI_022"};
    ui::Button leaveBtn{about, "leaveBtn"};

    ui::Section words{this, "words", "GuildUI_002"};
    ui::Text introduceInfo{words, "introduceInfoText", "GuildUI_006"};
    ui::InputField introduceInput{words, "introduceInput"};
    ui::Button introduceEditBtn{words, "introduceBtn", "GuildUI_Edit"},
        introduceCancelBtn{words, "introduceOff", "CommonUI_0026"};
    ui::Text noticeInfo{words, "noticeInfoText", "Option_0608"};
    ui::InputField noticeInput{words, "noticeInput"};
    ui::Button noticeEditBtn{words, "noticeBtn", "GuildUI_Edit"}, noticeCancelBtn{words, "noticeOff", "CommonUI_0026"};
    ui::Choice lists{words, "lists"};
    SmallGuildHeads heads{words, "heads"};
    RondoRect<SmallGuildRow> guilds{words, "guildScroll"};
    ui::Text emptyText{words, "emptyText"};
    ui::Button alertBtn{words, "alertBtn", "GuildUI_021"}, unionBtn{words, "unionBtn", "Alliance_003"};

private:
    void ShowAbout();
    void ShowButtons();
    void ShowLists();
    void Modify(auto change, EditedText* written = nullptr);
    void OnLeave();
    EditedText introduce{introduceInput, introduceEditBtn, introduceCancelBtn, 16, "GuildUI_012"};
    EditedText notice{noticeInput, noticeEditBtn, noticeCancelBtn, 48, "GuildUI_019"};
    OneRequest asking{[this] { Refresh(); }};
};
