/*
 * Pairs each sample panel's short name with a Frame and a function that builds the panel. The
 * table holds no panels: calling an entry's make gives a fresh View, owned by the caller and
 * already filled by the panel's constructor. The View does not carry its frame, so whoever shows
 * it has to take the frame from the same entry.
 */
#pragma once
#include <memory>

#include "ui/layout/DialogSamplePanels.h"
#include "ui/layout/FullSamplePanels.h"
#include "ui/layout/Generator.h"
#include "ui/layout/HudSamplePanels.h"
#include "ui/layout/WindowSamplePanels.h"

// Panels as features declare them, filled with something to see: what the layout's rules are tried on.
namespace samples {

struct Sample {
    const char* name;
    Frame frame;
    std::unique_ptr<View> (*make)();
};

// T must derive from View and need no arguments to construct. Each T gives a function of the same
// signature, so the table can hold plain function pointers.
template <class T>
std::unique_ptr<View> Make() {
    return std::make_unique<T>();
}

// Fields left out keep Frame's defaults; only server and party give a height. The widths fall on
// both sides of the 800 at which Shape::IsWide changes its answer: sell has 960, mail 760.
inline const Sample kAll[] = {
    {"server", {.form = Form::Dialog, .width = 820, .height = 640}, Make<ServerSelect>},
    {"popup", {.form = Form::Message, .width = 460}, Make<ConfirmPopup>},
    {"long", {.form = Form::Dialog, .width = 560}, Make<LongPopup>},
    {"count", {.form = Form::Message, .width = 500}, Make<CountPopup>},
    {"buy", {.form = Form::Dialog}, Make<BuyPopup>},
    {"death", {.form = Form::Dialog, .width = 520}, Make<DeathPanel>},
    {"party", {.form = Form::Dialog, .width = 760, .height = 600}, Make<PartyPopup>},
    {"quest", {.form = Form::Dialog, .width = 520}, Make<QuestPopup>},
    {"pet", {.form = Form::Dialog, .width = 620}, Make<EvolutionPopup>},
    {"options", {.form = Form::Dialog, .width = 560}, Make<OptionPopup>},
    {"ranking", {.form = Form::Window, .width = 760}, Make<RankingPanel>},
    {"character", {.form = Form::Window, .width = 440, .dock = Dock::Left}, Make<CharacterPanel>},
    {"inventory", {.form = Form::Window, .width = 476, .dock = Dock::Right}, Make<InventoryPanel>},
    {"iteminfo", {.form = Form::Window, .width = 440, .dock = Dock::Right}, Make<ItemInfoPanel>},
    {"goods", {.form = Form::Window, .width = 376}, Make<GoodsInfoPanel>},
    {"shop", {.form = Form::Window, .width = 560}, Make<ShopPanel>},
    {"mail", {.form = Form::Window, .width = 760}, Make<MailPanel>},
    {"sell", {.form = Form::Window, .width = 960}, Make<SellPanel>},
    {"guild", {.form = Form::Full}, Make<GuildPanel>},
    {"market", {.form = Form::Full}, Make<MarketPanel>},
    {"market_empty", {.form = Form::Full}, Make<EmptyMarketPanel>},
    {"dungeon", {.form = Form::Full}, Make<DungeonPanel>},
    {"beasts", {.form = Form::Dialog, .width = 820}, Make<BeastPanel>},
    {"settings", {.form = Form::Full}, Make<SettingPanel>},
    {"crafting", {.form = Form::Full}, Make<CraftingPanel>},
    {"hud", {.form = Form::Hud}, Make<Hud>},
};

}  // namespace samples
