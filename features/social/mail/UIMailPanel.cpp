#include <algorithm>

#include "client/model/items/ItemViews.h"
#include "client/requests/Social.h"
#include "features/social/mail/UIMailPopupWrite.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MailTable.h"
#include "platform/text/Format.h"
#include "platform/text/Letters.h"
#include "rules/items/ItemUse.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/Icon.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/BatchPanel.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eItemCategory;

class UIMailPopupRead;
template <>
struct OpenArgs<UIMailPopupRead> : Takes<uint64_t> {};  // the note

namespace {

void Say(const char* key) { UIPopUp::SetPopup(GetLocaleByTid(key), PopUpBtnStyle::OK); }

// What is attached, as bags show it.
InvenSlotData ContentOf(const NetData::MailData& mail) {
    const auto kind = eItemCategory(uint32_t(mail.ContentsType));
    if (kind == eItemCategory::ItemCategory_Equip || kind == eItemCategory::ItemCategory_Rune)
        return NetData::GetGearInfoByInvenSlotData(mail.ContentsGsn).value_or(InvenSlotData());
    return InvenSlotData(uint32_t(mail.ContentsGsn), mail.ContentsCnt);
}

const ui::LayoutFile row{"UIMailSlot", R"(
    size     0x84  plate
    fill     0,0   rowBtn~none
    left     12,0  mailIcon@52
    left     16,0  noteIcon@44~medal
    topleft  78,8  nameText~text.name 480x24
    topleft  78,33  descText~text.body 510x22
    topleft  78,57  row 12  senderText~text.small timeText~text.small
    right    12,0  row 8  lockBtn~button.sign:lock 36x36 deleteBtn~button.small receiveBtn~button.small
)"};

// A letter or a note.
struct UIMailSlot : ui::View {
    UIMailSlot() {
        noteIcon.SetActive(false);
        rowBtn.OnClick(ui::Sound::Select, [this] {
            if (isNote) UIMgr::OpenPanel<UIMailPopupRead>(gsn);
        });
        receiveBtn.OnClick(ui::Sound::Press, [this] { Receive(); });
        deleteBtn.OnClick(ui::Sound::Press, [this] { Delete(); });
        lockBtn.OnClick([this] { Lock(); });
    }

    void SetMail(const NetData::MailData& mail) {
        Show(mail.MailGsn, false);
        content = ContentOf(mail);
        mailIcon.SetActive(content.tid != 0);
        noteIcon.SetActive(!content.tid);  // gear that came since the login: its record comes with the next one
        noteIcon.SetSprite("package");
        if (content.tid) mailIcon.Init(content, eInvenViewType::TableItem);
        mailIcon.OnClick(ui::Sound::Item, [this] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = content}); });
        const MailTable* row = GetMailInfoByTid(uint32_t(mail.MailId));
        titleText.Set(GetLocaleByTid(row->Title));
        senderText.Set(GetLocaleByTid(row->SendName));
        bodyText.Set(GetLocaleByTid(row->Text));
        timeText.Set(StringHelper::GetRemainTimeLocale(std::to_string(int64_t(mail.ExpireDT)), ""));
        UIMgr::CreateReddotObject(&receiveBtn, {eReddotContentsType::Mail}, {gsn});
    }
    void SetNote(const NetData::NoteData& note, MailTab of) {
        constexpr size_t kPreview = 16;
        Show(note.Gsn, true);
        tab = of;
        isLocked = note.LockType != 0;
        mailIcon.SetActive(false);
        noteIcon.SetActive(true);
        noteIcon.SetSprite(note.msg_type == projectvosk_enum::eNoteType::NoteType_Guild ? "guild" : "email");
        titleText.SetPlain(note.TitleMsg);
        senderText.SetPlain(note.SenderNickName);
        const std::u32string letters = platform::LettersOf(note.InfoMsg);
        bodyText.SetPlain(letters.size() > kPreview ? platform::TextOf(letters.substr(0, kPreview)) + "..."
                                                    : std::string(note.InfoMsg));
        timeText.Set(StringHelper::GetRemainTimeLocale(std::to_string(int64_t(note.ExpireDT)), ""));
        lockBtn.SetSelected(isLocked);
        UIMgr::CreateReddotObject(&noteIcon, {eReddotContentsType::Message}, {gsn});
    }

private:
    void Show(uint64_t of, bool note) {
        gsn = of;
        isNote = note;
        receiveBtn.SetActive(!note);
        deleteBtn.SetActive(note);
        lockBtn.SetActive(note);
        rowBtn.SetActive(note);
    }
    void Receive() {
        const Item_InfoTable* row = content.GetItemTableData();
        const bool isGoods = row && row->ItemCategory == eItemCategory::ItemCategory_ServerStack;
        if (!isGoods && content.tid && !ItemHelper::HasRemainInventory(content.tid, content.cnt))
            return UIMgr::Refuse("CommonUI_1672");
        asking.Run([this] { return MClient::OnReqRecvMail({gsn}); });
    }
    void Delete() {
        Letters::LookAtNotes({gsn});
        if (isLocked) return UIMgr::Refuse("CommonUI_1673");
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1679"), PopUpBtnStyle::YESNO,
                          {Life(), [this, gsn = gsn] {  // the row may hold another note by then
                               asking.Run([gsn] { return MClient::OnReqNoteDelete(gsn); },
                                          [](const auto& reply) {
                                              if (!reply) return;
                                              EventListner::TriggerEvent(events::MailUpdateEvent, false);
                                              Say("CommonUI_1680");
                                          });
                           }});
    }
    void Lock() {
        Letters::LookAtNotes({gsn});
        ui::PlaySound(isLocked ? ui::Sound::Unlock : ui::Sound::Lock);
        if (!isLocked && Letters::LockedNotes(tab) >= GetConfigValue1_Tid(config::MostLockedNotes))
            return Say("CommonUI_1674");
        asking.Run([this] { return Patiently(MClient::OnReqNoteLock(gsn, !isLocked)); },
                   [](const auto& reply) {
                       if (!reply) return;
                       Say(reply->is_lock ? "CommonUI_1675" : "CommonUI_1676");
                       EventListner::TriggerEvent(events::MailUpdateEvent, false);
                   });
    }

    uint64_t gsn = 0;
    bool isNote = false, isLocked = false;
    MailTab tab{};
    InvenSlotData content;
    InvenObject mailIcon{this, "mailIcon"};
    ui::Icon noteIcon{this, "noteIcon"};
    ui::Text titleText{this, "nameText"}, senderText{this, "senderText"}, bodyText{this, "descText"},
        timeText{this, "timeText"};
    ui::Button rowBtn{this, "rowBtn"}, lockBtn{this, "lockBtn"};
    ui::Button deleteBtn{this, "deleteBtn", "CommonUI_0032"}, receiveBtn{this, "receiveBtn", "CommonUI_0108"};
    OneRequest asking{[this] {
        for (ui::Button* button : {&receiveBtn, &deleteBtn, &lockBtn}) button->SetInteractable(!asking);
    }};
};

}  // namespace

// Mail from the game, for the character and for the account, and notes from players and guilds.
class UIMailPanel : public BatchPanel {
public:
    UIMailPanel() : BatchPanel({.form = Form::Window, .width = 760, .dock = ui::Dock::Right}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        takeAllBtn.OnClick(ui::Sound::Press, [this] { TakeAll(); });
        writeBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIMailPopupWrite>(NoteDraft{tab, {}, {}}); });
        deleteAllBtn.OnClick(ui::Sound::Press, [this] { DeleteAll(); });
        Listen(events::MailUpdateEvent, [this](bool isTaken) {
            if (isTaken) UIMgr::Say(said::ContentsAreYours);
            RefreshLater();
        });
    }
    void LateInit() { tab = MailTab::CHARACTER_MAIL; }

    void Refresh() override {
        ShowTabs();
        const bool areNotes = IsNoteTab(tab);
        const auto mails = areNotes ? RecordList<NetData::MailData>() : Letters::Mails(tab);
        const auto notes = areNotes ? Letters::Notes(tab) : RecordList<NetData::NoteData>();
        takeAllBtn.SetActive(!areNotes);
        writeBtn.SetActive(areNotes);
        deleteAllBtn.SetActive(areNotes);
        takeAllBtn.SetInteractable(!mails.empty() && !asking);
        deleteAllBtn.SetInteractable(std::ranges::any_of(notes, [](const auto& note) { return !note->LockType; }));
        const int count = int(mails.size() + notes.size());
        emptyText.SetActive(!count);
        mailScroll.SetScrollItems(
            count,
            [mails, notes, of = tab](int at, UIMailSlot& slot) {
                if (notes.empty())
                    slot.SetMail(*mails[size_t(at)]);
                else
                    slot.SetNote(*notes[size_t(at)], of);
            },
            false);
    }

private:
    void ShowTabs() {
        std::vector<std::string> names;
        for (int i = 0; i < kMailTabs; ++i) {
            const auto of = MailTab(i);
            const std::string key = "MailUI_00" + std::to_string(i + 1);
            names.push_back(IsNoteTab(of) ? GetLocaleFormatByTid(key, Letters::Notes(of).size(), Letters::MostNotes(of))
                                          : GetLocaleFormatByTid(key, Letters::Mails(of).size()));
        }
        mailTab.SetNames(names, [this](int to) {
            tab = MailTab(to);
            Refresh();
            mailScroll.ScrollToStart();
        });
        mailTab.SelectSilent(int(tab));
        for (int i = 0; i < kMailTabs; ++i) {
            const auto contents = IsNoteTab(MailTab(i)) ? eReddotContentsType::Message : eReddotContentsType::Mail;
            if (ReddotObject* badge = UIMgr::CreateReddotObject(&mailTab[i], {contents}))
                badge->Init({contents}, {}, i % 2 ? eCheckValueType::SubValue : eCheckValueType::MainValue);
        }
    }

    void TakeAll() {
        std::vector<uint64_t> gsns;
        for (const auto& mail : Letters::Mails(tab)) gsns.push_back(mail->MailGsn);
        if (!gsns.empty()) asking.Run([&] { return MClient::OnReqRecvMail(gsns); });
    }

    // Those that show at the yes, whatever tab is open then. A refused one is passed over.
    void DeleteAll() {
        std::vector<uint64_t> gsns;
        for (const auto& note : Letters::Notes(tab))
            if (!note->LockType) gsns.push_back(note->Gsn);
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1677"), PopUpBtnStyle::YESNO,
                          {this, [this, gsns] { RunToTheEnd(Delete(gsns)); }});
    }
    static Routine Delete(std::vector<uint64_t> gsns) {
        Letters::LookAtNotes(gsns);
        for (const uint64_t gsn : gsns)
            if (NetData::GetNoteData(gsn)) co_await MClient::OnReqNoteDelete(gsn).Soon();
        EventListner::TriggerEvent(events::MailUpdateEvent, false);
        if (std::ranges::none_of(gsns, [](uint64_t gsn) { return NetData::GetNoteData(gsn); })) Say("CommonUI_1678");
    }

    ui::Text title{this, "title", "CommonUI_1775"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs mailTab{this, "mailTab"};
    RondoRect<UIMailSlot> mailScroll{this, "mailScroll"};
    ui::Text emptyText{this, "emptyText", "MailUI_005"}, noticeText{this, "noticeText", "CommonUI_1776"};
    ui::Button deleteAllBtn{this, "deleteAllBtn", "CommonUI_0161"}, writeBtn{this, "writeBtn", "MailUI_007"},
        takeAllBtn{this, "receiveAllBtn", "CommonUI_0109"};
    MailTab tab = MailTab::CHARACTER_MAIL;
    OneRequest asking{[this] { RefreshLater(); }};
};
static PanelFactory<UIMailPanel> factory;

// A note as it was written. The form for an answer stands at its left.
class UIMailPopupRead : public UIBasePanel {
public:
    UIMailPopupRead() : UIBasePanel({.form = Form::Window, .width = 520, .dock = ui::Dock::Right}) {
        infoText.SetRole(Role::Message);
        infoText.SetAlign(ui::Along::Left);
    }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        answerBtn.OnClick(ui::Sound::Press, [this] {
            const NetData::NoteData* note = NetData::GetNoteData(gsn);
            if (!note) return;
            constexpr int kAround = 7;
            const size_t most = size_t(std::max(0, Letters::MostTitleLetters() - kAround));
            const std::string subject = platform::TextOf(platform::LettersOf(note->TitleMsg).substr(0, most));
            UIMgr::OpenPanel<UIMailPopupWrite>(
                NoteDraft{MailTab::PERSONAL_MSG, note->SenderNickName, Format("re : [{0}]", subject)});
        });
    }
    void LateInit(uint64_t of) {
        gsn = of;
        const NetData::NoteData* note = NetData::GetNoteData(gsn);
        if (!note) return Close();
        Letters::LookAtNotes({gsn});
        senderNameText.SetPlain(note->SenderNickName);
        noteTitleText.SetPlain(note->TitleMsg);
        infoText.SetPlain(note->InfoMsg);
    }

private:
    ui::Text title{this, "title", "MailUI_009"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text senderText{this, "senderText", "CommonUI_0162"}, senderNameText{this, "senderNameText"};
    ui::Text subjectText{this, "subjectText", "CommonUI_0163"}, noteTitleText{this, "subjectValueText"};
    ui::Text infoText{this, "messageText"};
    ui::Button answerBtn{this, "answerBtn", "MailUI_010"};
    uint64_t gsn = 0;
};
static PanelFactory<UIMailPopupRead> readFactory;
