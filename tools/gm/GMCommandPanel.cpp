/*
 * Runs the testers' window: it wires the buttons when the window wakes, shows one page at a time
 * and passes typed lines on to the command object. A line from the input or the item fields goes
 * through InputCheatCommand; what comes back is kept in the history, whose slots put it into the
 * input again. A tab only sets the page number, which takes effect in Refresh. The program page
 * acts on this client: its settings, bundles, panels and the player's helmet.
 */
#include "tools/gm/GMCommandPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/GMCommands.h"
#include "core/StopWatchMgr.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "libs/bundles/BundleCache.h"
#include "platform/base/Log.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/enum.h"
#include "startup/core/GameCoreManager.h"
#include "tools/gm/Levels.h"
#include "tools/gm/QaMarks.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<GMCommandPanel> factory;

// The names are enough to open, close or query these panels, so their headers are not needed here.
class GMTool;
class LogPrefabScript;
class SDKToolPanel;
class UIGMObjControlPanel;
class UILanguageSettingPopup;
class UIPerformanceInfo;

constexpr uint32_t kClick = ui::Sound::Press;

GMCommandPanel::GMCommandPanel() : UIBasePanel({.form = Form::Window, .width = 640}) {}

void GMCommandPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    const auto run = [this] {
        if (platform::Trimmed(gmcommandInput.Value()).empty()) return platform::Log::Info("GM", "Enter a command.");
        InputCheatCommand(gmcommandInput.Value());
    };
    commandBtn.OnClick(kClick, run);
    gmcommandInput.OnSubmit(run);

    int number = 0;
    // The capture fixes each button's own number, 0 to 4, while the outer one counts on. The
    // groups in Refresh must keep the same order as the buttons here, or a tab opens another page.
    for (ui::Button* button : {&itemsBtn, &characterBtn, &worldBtn, &samplesBtn, &programBtn})
        button->OnClick(ui::Sound::Tab, [this, number = number++] {
            page = number;
            Refresh();
        });
    WireItems();
    WireCharacter();
    WireWorld();
    WireSamples();
    WireProgram();
}

void GMCommandPanel::Refresh() {
    int number = 0;
    for (ui::Group* group : {&items, &character, &world, &samples, &program}) group->SetActive(number++ == page);
    loadingValue.Set(StopWatchMgr::GetloadingMilliseconds());
}

void GMCommandPanel::Close(float delayTime) {
    UIMgr::ClearToastMessage();
    UIBasePanel::Close(delayTime);
}

void GMCommandPanel::InputCheatCommand(const std::string& text) {
    const std::string ran = commander.SetCommand(text);
    // An empty answer leaves the history and the grid as they were.
    if (ran.empty()) return;
    history.push_back(ran);
    // Slots hold an index, not the text; this works because the history only grows and its entries
    // keep their place.
    grid.SetScrollItems(int(history.size()), [this](int index, GMCommandSlot& slot) {
        slot.gmText.SetPlain(history[size_t(index)]);
        slot.button.OnClick(kClick, [this, index] { gmcommandInput.Set(history[size_t(index)]); });
    });
}

void GMCommandPanel::WireItems() {
    itemAmount.button.OnClick(kClick, [this] {
        if (itemTid.IsBlank() || itemAmount.IsBlank()) return platform::Log::Info("GM", kNoNumbers);
        // Goes through the command line, so 220101 and 5 become "item tid 220101 5" and can enter
        // the history. Tickets below are requested directly and do not.
        InputCheatCommand("item tid " + itemTid.input.Value() + " " + itemAmount.input.Value());
    });
    ticketAmount.button.OnClick(kClick, [this] {
        if (ticketTid.IsBlank() || ticketAmount.IsBlank()) return platform::Log::Info("GM", kNoNumbers);
        const auto tid = ticketTid.Number<uint32_t>(), count = ticketAmount.Number<uint32_t>();
        if (tid && count) MClient::ReqGMCommandAddBattleTicket(*tid, *count);
    });
    itemToolBtn.OnClick(kClick, [] { UIMgr::OpenPanel<GMTool>(); });
    skillBooksBtn.OnClick(kClick, [this] { CreateClassTypeSkillBooks(); });
}

void GMCommandPanel::WireProgram() {
    objectsBtn.OnClick(kClick, [this] {
        UIMgr::OpenPanel<UIGMObjControlPanel>();
        Close();
    });
    performanceBtn.OnClick(kClick, [this] {
        UIMgr::OpenPanel<UIPerformanceInfo>();
        Close();
    });
    sdkBtn.OnClick(kClick, [] { UIMgr::OpenPanel<SDKToolPanel>(); });
    languageBtn.OnClick(kClick, [] { UIMgr::OpenPanel<UILanguageSettingPopup>(); });
    logBtn.OnClick(kClick, [] {
        if (UIMgr::isOpenPanel<LogPrefabScript>())
            UIMgr::Close<LogPrefabScript>();
        else
            UIMgr::OpenPanel<LogPrefabScript>();
    });
    settingsBtn.OnClick(kClick, [] {
        // The tutorial group kept by TutorialStart goes too, after which LastTutorialStart begins
        // at its default again.
        platform::StoredSettings::DeleteAll();
        platform::StoredSettings::Save();
    });
    bundlesBtn.OnClick(kClick, [this] { DeleteBundles(); });
    hatOnBtn.OnClick(kClick, [] { WearHelmet(true); });
    hatOffBtn.OnClick(kClick, [] { WearHelmet(false); });
    qaOnBtn.OnClick(kClick, [] { QaMarks::SetMode(true); });
    qaOffBtn.OnClick(kClick, [] { QaMarks::SetMode(false); });
}

// What it covers shows without it.
void GMCommandPanel::WearHelmet(bool on) {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    platform::Object* model = player ? player->GetUnitModel() : nullptr;
    auto* view = model ? model->GetBelow<platform::ModelView>() : nullptr;
    // Without a player, model or view nothing happens, and when ShowPart refuses the hat, hair and
    // face stay as they are.
    if (!view || !view->ShowPart("Hat", on)) return;
    view->ShowPart("Hair", !on);
    view->ShowPart("Face", !on);
    UIMgr::ShowSystemMessage(on ? "Helmet on" : "Helmet off");
}

// Only asks; the work is in the callback given to the popup. The empty keep list spares no bundle,
// and OutGame follows once they are removed.
void GMCommandPanel::DeleteBundles() {
    UIPopUp::SetPopup("Delete all bundles?\nThey are downloaded again.", PopUpBtnStyle::YESNO,
                      {this, [] {
                           BundleCache::RemoveAllBut({});
                           GameCoreManager::OutGame();
                       }});
}

void GMCommandPanel::ShowCreateResult(uint32_t tid, uint64_t amount) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    if (!row) return;
    using enum projectvosk_enum::eItemCategory;
    const auto category = row->ItemCategory;
    // The two stack categories show the amount as a count, all others as an enchant grade: 5 reads
    // "Count : 5" or "Enchant : 5".
    const bool isStack = category == ItemCategory_ServerStack || category == ItemCategory_NormalStack;
    UIPopUp::SetPopup(
        Format("{0} // {1} : {2}\n\nIt is made.", GetLocaleByTid(row->ItemName), isStack ? "Count" : "Enchant", amount),
        PopUpBtnStyle::OK);
}
