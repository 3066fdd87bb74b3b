/*
 * Puts the program's panels through PanelCheck at two window sizes and expects it to report
 * nothing. The test first sets up a practice world, the language, a theme and a main screen, since
 * the check works with these. For each size a new PanelCheck gets lists of panels by name and then
 * runs over them all. At the end the shared screen and theme are taken away again, because the
 * screen lives only as long as the test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/UILanguageSettingHelper.h"
#include "platform/base/Log.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "practice/TestPractice.h"
#include "ui/panel/PanelCheck.h"
#include "ui/theme/BrassTheme.h"

// Every panel of the program, with the texts that a player reads.
TEST(Panels, HaveRoomForTheirTexts) {
    // Has to outlive each PanelCheck below, which is built on its world.
    TestPractice practice;
    UILanguageSettingHelper::InitLanguageSetting();
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    // From here on the main screen is a local variable of this test, so it must be unset before
    // the test returns.
    ui::Screen::Main(&screen);
    // Two kinds of overlong text: 400 letters without a place to break, and a sentence that can
    // wrap between its words. They are logged before the first check, so that they are there when
    // the panels are looked at.
    platform::Log::Info("Panels", "{} and {}", std::string(400, 'm'),
                        "many words more than one line of a log can hold, "
                        "however wide the window is that shows it to whoever wants to read such a log on the screen");
    // One window of 4 to 3 and a wider one of 16 to 9, as a text may fit in one shape and not in
    // the other.
    for (auto [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
        screen.SetWindow(width, height);
        // A new check for each size, so nothing found at 800 by 600 carries over to 1280 by 720.
        // Its lists must be filled before `All` runs.
        PanelCheck check(practice.world);
        // The book says that it can't be loaded.
        check.leadingOn = {"UICharacterCreatePanel", "UICharacterSelectPanel", "UILoginPanel",
                           "UIRecommendationRankPanel"};
        // The lists hold plain names, which the compiler can't check. Whoever renames a panel has
        // to rename it here too.
        check.crowded = {"NpcShopPanelNew", "UICrestPanel"};
        // A panel may be in more than one list: UIRecommendationRankPanel is in this one and in
        // `leadingOn`.
        check.needy = {
            "CharacteristicPanel",
            "UIAccessoryCompletionAllPopup",
            "UIArtefactResultPanel",
            "UIEnchantResultPanel",
            "UIMailPopupRead",
            "UIPartyInfoChangePopup",
            "UIPetEvolutionInfoPopup",
            "UIPetSoulEquipPopupNew",
            "UIPolymorphEvolutionInfoPopup",
            "UIPolymorphSoulEquipPopupNew",
            "UIPopRuneEnchantSelect",
            "UIPopUPMoneyPVP",
            "UIRelicLockPopup",
            "UIRuneOptionPanel",
            "CountDownGroupPanel_Last",
            "GuildUnionAdminPopup",
            "DungeonFailResultPanel",
            "DungeonRuneEnterAgreementPanel",
            "DungeonRuneResultPanel",
            "ItemUseAlarm",
            "NewEquipmentAlarm",
            "TitleDongunePanel",
            "UIBattleFieldPanel",
            "UIBossAutoMovePanel",
            "UIBuffInfo",
            "UIChangeClassInfoPanel_Last",
            "UIClassChangePanel",
            "UIDailyCheckRewardInfoPopup",
            "UIDistributionRulePopup",
            "UIDungeonAccessoryDungeonPopup",
            "UIDungeonEntryPopUp",
            "UIDungeonInfoPopUp",
            "UIDungeonRuneDungeonPopup",
            "UIEventMissionInfoPopup",
            "UIEventPanel_Single",
            "UIEventPurchasePopup",
            "UIExchangePanel",
            "UIExchange_SellSignUpPopUp",
            "UIGetShopItemPopUp",
            "UIItemPaymentBoxListPopUp",
            "UIItemPaymentBoxPopUp",
            "UIEndlessSuccessResultPanel",
            "UIGuildAttackPanel",
            "UIGuildSkillEnchantPanel",
            "UIGuild_AlertManagementPopup",
            "UIGuild_ContributionDetailInfoPopup",
            "UIGuild_GuildDonationPopup",
            "UIGuild_GuildMemberManagementPopup",
            "UIGuild_GuildPanel",
            "UIGuild_JoinManagementPopup",
            "UIGuild_SkillActivatePopup",
            "UIGuild_SumSetPopup",
            "UIItemCollectionItemInfo",
            "UIItemCollectionRegisterPopup",
            "UIMakingFailItemPopup",
            "UIMakingPanel",
            "UIMinimapDungeonTime",
            "UIPartyInfoPopupPanel",
            "UIPartyInvitePanel",
            "UIPartyPanel",
            "UIPetEvolutionOnceInfoPopup",
            "UIPieceComposeRegisterPopup",
            "UIPolymorphEvolutionOnceInfoPopup",
            "UIPopUPDungeonInfo",
            "UIPopUpWorldMapLand",
            "UIProveHUD",
            "UIPurchaseCompletePopUp",
            "UIProveSuccessResultPanel",
            "UIQuestAcceptPopUp",
            "UIQuestCommonRewardPopUp",
            "UIQuestDialog",
            "UIQuestPanel",
            "UIRecommendationRankPanel",
            "UIShopInfoBuyPopUp",
            "UIShopItemBuyPopUp",
            "UIShopItemDetailPopUp",
            "UISkillDetailedInfoPanel",
            "UISkillExtractPanel",
            "UISkillPanel",
            "UISkillTimerPanel",
            "UIStatInfoPanel",
            "UIWorldMapDungeonPanel",
        };
        // An expectation rather than an assertion: if the first size fails, the second is still
        // tried and the cleaning up below still happens. The message names the size, since both go
        // through this line.
        EXPECT_THAT(check.All(), testing::IsEmpty()) << width << " by " << height;
    }
    // Done while screen and theme are still in place.
    platform::FrameLoop::Reset();
    // Without this the main screen would point to a variable that is gone once the test returns,
    // and whatever runs next in the same process could reach for it.
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
}
