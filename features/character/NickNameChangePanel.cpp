/*
 * Adds the price, an item, to the nickname panel and passes the accepted name on to whoever opened
 * it.
 */
#include "features/character/NickNameChangePanel.h"

#include "client/model/items/Items.h"
#include "gamedata/lookups/Config.h"
#include "login/characters/Nickname.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<NickNameChangePanel> factory;

void NickNameChangePanel::LateInit(uint32_t item, platform::Bound<void(const std::string&)> chosen) {
    UINickNameSetPanel::LateInit();
    itemTid = item;
    okAction = [chosen = std::move(chosen)](const std::string& name) { chosen(name); };
}

void NickNameChangePanel::Refresh() {
    UINickNameSetPanel::Refresh();
    // Grey for an empty name alone; other faults do not show here.
    okButton.SetGrey(nickname::Check(inputField.Value()) == nickname::Fault::Empty);
    const uint64_t owned = NetData::GetStackableItemCount(itemTid);
    // At least 1, even if the config says 0.
    const int64_t needed = std::max(1, GameCoreGroupLowData::GetConfigValue1_Tid(config::CountForAnotherName));
    ItemIcon.SetSprite(ResourcesLoader::GetItemIconSprite(itemTid));
    ItemCntText.Set(platform::Format("{0}/{1}", owned, needed));
    // Compared as signed numbers: 0 of 1 turns red, 1 of 1 does not.
    ItemCntText.SetColor(int64_t(owned) < needed ? ui::colour::kBad : ui::colour::kText);
}
