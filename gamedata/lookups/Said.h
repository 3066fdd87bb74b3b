#pragma once

// What the player is told in several places: UIMgr::Refuse(said::BagFull). What stands in one place keeps its key
// there.
namespace said {

inline constexpr char AllReset[] = "Option_0688";                     // Everything has been reset.
inline constexpr char BagFull[] = "CommonUI_1118";                    // Your bag is full.
inline constexpr char BagFullForGuild[] = "GuildSysMsg_017";          // Your bag is full.
inline constexpr char BagFullForStorage[] = "StorageSystemMsg_0002";  // Your bag is full or too heavy.
inline constexpr char BagFullOrHeavy[] = "CommonSMG_0002";            // Your bag is full or too heavy.
inline constexpr char BagWouldBeTooHeavy[] = "CommonUI_1117";         // Your bag would be too heavy.
inline constexpr char ChooseEquipment[] = "CommonUI_1352";            // Choose a piece of equipment first.
inline constexpr char ChooseEquipmentAndScroll[] = "CommonUI_1342";   // Choose equipment and a scroll first.
inline constexpr char ChooseTarget[] = "CommonUI_1341";               // Choose a target first.
inline constexpr char ConnectionLost[] = "CommonUI_0863";             // The connection to the server was lost.
inline constexpr char ContentNotOpenYet[] = "CommonUI_1514";          // This isn't open yet.
inline constexpr char ContentsAreYours[] = "CommonUI_1439";           // The contents are yours.
inline constexpr char CraftingStopped[] = "CommonUI_1163";            // The crafting has been stopped.
inline constexpr char DungeonClosedToday[] = "CommonUI_1652";         // This dungeon is closed today.
inline constexpr char EnhancedAsWanted[] = "CommonUI_1190";           // Done. It is as far as you wanted.
inline constexpr char EnhancingUsedUp[] = "CommonUI_1358";            // The equipment or the scrolls have run out.
inline constexpr char EnterDateOfBirth[] = "CommonUI_0796";           // Enter a valid date of birth.
inline constexpr char EnterName[] = "CommonUI_1371";                  // Enter a name first.
inline constexpr char EnterPhoneNumber[] = "CommonUI_0798";           // Enter your phone number.
inline constexpr char EnterYourName[] = "CommonUI_0788";              // Enter your name.
inline constexpr char FriendNow[] = "CommonUI_1000";                  // {0} is your friend now.
inline constexpr char GoOnWithPurchase[] = "CommonUI_0147";           // Go on with the purchase?
inline constexpr char IdentityNotConfirmed[] = "CommonUI_0801";       // Your identity couldn't be confirmed.
inline constexpr char ItemBought[] = "CommonUI_1141";                 // You have bought the item.
inline constexpr char ItemDestroyed[] = "CommonUI_1336";              // The item was destroyed.
inline constexpr char ItemExpired[] = "CommonUI_0920";                // This item has expired.
inline constexpr char ItemNotUsable[] = "CommonSMG_0045";             // This item can't be used.
inline constexpr char ItemsInBag[] = "CommonUI_1580";                 // The items are in your bag now.
inline constexpr char JoinRaid[] = "RaidPartyUI_004";        // Join the guild's raid? You leave your party for it.
inline constexpr char LeaveQueueFirst[] = "PartyUI_032";     // You are in the queue for a battle. Leave the queue?
inline constexpr char LeaveRaid[] = "RaidPartyUI_016";       // Leave the raid?
inline constexpr char LeaveRaidFirst[] = "CommonUI_1538";    // You have to leave the raid for this. Leave it?
inline constexpr char LevelTooLow[] = "CommonSMG_0079";      // Your level is too low.
inline constexpr char ListFull[] = "StorageSystemMsg_0003";  // The list is full.
inline constexpr char MostLetters[] = "CommonUI_1526";       // At most {0} letters.
inline constexpr char NameNotAllowed[] = "CommonUI_1525";    // This text isn't allowed.
inline constexpr char NoAttackThere[] = "CommonUI_0946";     // You can't attack there.
inline constexpr char NoClassChangeInBattle[] = "CommonSMG_0034";  // You can't change your class in battle.
inline constexpr char NoLeavingInBattle[] = "CommonSMG_0074";      // You can't leave in battle.
inline constexpr char NoMoreNeeded[] = "CommonUI_1684";            // No more are needed.
inline constexpr char NoNewCharacters[] =
    "PCCreationUI_0032";  // This server takes no new characters. Please choose another.
inline constexpr char NoStatPointsSpent[] = "CommonSMG_0060";    // You haven't spent any stat points.
inline constexpr char NoTeleportNow[] = "CommonSMG_0062";        // You can't teleport now.
inline constexpr char NoTimeLeftInDungeon[] = "CommonSMG_0088";  // You have no time left for this dungeon.
inline constexpr char NotAtTheMoment[] = "CommonUI_1227";        // This isn't possible at the moment.
inline constexpr char NotAtYourLevel[] = "CommonUI_0925";        // You can't use this at your level.
inline constexpr char NotEnhancedFurther[] = "CommonUI_1191";    // It can't be enhanced any further now.
inline constexpr char NotEnoughForThatMany[] = "CommonUI_1139";  // You don't have enough for that many.
inline constexpr char NotHere[] = "CommonSMG_0083";              // You can't do this here.
inline constexpr char NotInDungeon[] = "CommonSMG_0082";         // You can't do this in a dungeon.
inline constexpr char NotOpenAtThisTime[] = "CommonSMG_0051";    // This isn't open at this time.
inline constexpr char NotOpenYet[] = "CommonUI_1129";            // This isn't open yet.
inline constexpr char NotUsableAtThisTime[] = "CommonSMG_0058";  // You can't use this at this time.
inline constexpr char NotUsableHere[] = "CommonUI_1081";         // You can't use this here.
inline constexpr char NotWhileDown[] = "Death_003";              // You can't do this while you are down.
inline constexpr char NothingToAdd[] = "CommonUI_1430";          // You have nothing to add here.
inline constexpr char NothingToEnhance[] = "CommonUI_1192";      // You can't enhance anything now.
inline constexpr char OfferedForSale[] = "CommonUI_1700";        // The item was put up for sale.
inline constexpr char OnlyLeaderChanges[] = "CommonUI_1246";     // Only the party's leader can change this.
inline constexpr char PartyLeft[] = "PartyUI_020";               // You have left the party.
inline constexpr char PartyRemovedYou[] = "PartyUI_015";         // You were removed from the party.
inline constexpr char QuestNeedsLevel[] = "CommonUI_1124";       // You need level {0} for this quest.
inline constexpr char QuitGame[] = "CommonUI_1037";              // Quit the game?
inline constexpr char RaidLeft[] = "CommonUI_0963";              // You have left the raid.
inline constexpr char ServerClosed[] = "CommonUI_1039";          // The server can't be entered now.
inline constexpr char ServerDoesNotAnswer[] = "CommonUI_1028";   // The server doesn't answer. Please try again later.
inline constexpr char SkillNotQueued[] = "QuickSlotReservation_0001";  // This skill can't be queued now.
inline constexpr char SlotConditionsNotMet[] = "CommonUI_0984";        // The conditions for this slot aren't met.
inline constexpr char TextNotAllowed[] = "CommonUI_1370";              // This text isn't allowed.
inline constexpr char TextNotSent[] = "CommonUI_1531";                 // This text can't be sent.
inline constexpr char TooHeavyToTake[] = "GuildSysMsg_018";            // You can't carry that much.
inline constexpr char TooLowToFight[] = "PVP_SMG_0001";    // Players below level {0} can't fight each other.
inline constexpr char TooMuchToCarry[] = "CommonUI_1169";  // You can't carry all of this.
inline constexpr char UseUnknown[] = "CommonUI_1082";      // This item's use is unknown ({0}).
inline constexpr char WaitAMoment[] = "CommonSMG_0044";    // Please wait a moment.

}  // namespace said
