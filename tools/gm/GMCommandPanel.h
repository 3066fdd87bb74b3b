/*
 * Declares the testers' window with its widgets and the little state it keeps between presses. The
 * widgets below the command line sit in five groups, one per page, and the page number tells which
 * group is shown. AwakeInit has the Wire methods connect the buttons, and from then on presses
 * drive the work. Typed lines pass through the commander into the history; the other requests go
 * to the server without it.
 */
#pragma once
#include "gamedata/Types.h"
#include "tools/gm/Field.h"
#include "tools/gm/GMCommand.h"
#include "ui/panel/UIBasePanel.h"

// A line that ran before; pressing it puts it into the command line again.
struct GMCommandSlot : ui::View {
    ui::Text gmText{this, "gmText"};
    ui::Button button{this, "button"};
};

// The testers' window: commands to the server, switches of this program, and the way to all other tools.
class GMCommandPanel : public UIBasePanel {
public:
    GMCommandPanel();
    void AwakeInit() override;
    // Applies the page number to the groups; call it after changing the number, as the tab
    // handlers do.
    void Refresh() override;
    void Close(float delayTime = 0) override;

    // That the server made it: a count of a stack, otherwise a grade or a serial.
    void ShowCreateResult(uint32_t tid, uint64_t amount);

private:
    // Written to the log under "GM", not shown in the window.
    static constexpr const char* kNoNumbers = "Enter an id and an amount.";
    void WireItems();
    void WireCharacter();
    void WireWorld();
    void WireSamples();
    void WireProgram();
    void InputCheatCommand(const std::string& text);
    void CreateClassTypeSkillBooks();
    void QuestProgress();
    void QuestComplete();
    // The text in done is a format in which {0} becomes the floor. It must outlive the call, for
    // it is read when the server answers.
    void ClearTower(const Field& floor, eContentsType tower, const char* done);
    static void TutorialStart(uint32_t group);  // and remembers it
    // Falls back to a fixed first group if none was stored.
    static void LastTutorialStart();
    void DeleteBundles();
    static void WearHelmet(bool on);
    // Started through Run, with the handle kept in classUp so that a second press can stop it.
    Routine LevelUpAndClassUp();

    ui::Text title{this, "title", "=Testers' commands"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text commandText{this, "gmcommandText", "=Command"};
    ui::InputField gmcommandInput{this, "gmcommand", "=item tid 220101 5"};
    ui::Button commandBtn{this, "gmcommandBtn", "=Run"};

    // ---- pages
    ui::Button itemsBtn{this, "itemsBtn", "=Items"}, characterBtn{this, "characterBtn", "=Character"},
        worldBtn{this, "worldBtn", "=World"}, samplesBtn{this, "samplesBtn", "=Samples"},
        programBtn{this, "programBtn", "=Program"};

    // Members are built in the order of their declaration, so each group has to stand above the
    // widgets that take it as their parent.
    ui::Group items{this, "items"};
    // In a pair of fields the second carries the button, and its press reads both: id 220101 with
    // amount 5 makes one command.
    Field itemTid{items, "itemTid", "=Item id"}, itemAmount{items, "itemAmount", "=Amount", "=Create"};
    Field ticketTid{items, "ticketTid", "=Battle id"}, ticketAmount{items, "ticketAmount", "=Tickets", "=Create"};
    ui::Button itemToolBtn{items, "itemToolBtn", "=Item tool"}, skillBooksBtn{items, "skillBooksBtn", "=Skill books"};
    ui::Text historyText{items, "historyText", "=Commands so far"};
    RondoRect<GMCommandSlot> grid{items, "grid"};

    ui::Group character{this, "character"};
    ui::Button levelBtn{character, "levelBtn", "=Choose a level"}, level10Btn{character, "level10Btn", "=Level 10"},
        level40Btn{character, "level40Btn", "=Level 40"}, nextLevelBtn{character, "nextLevelBtn", "=Next level"},
        classUpBtn{character, "classUpBtn", "=Change of class"},
        polymorphs50Btn{character, "polymorphs50Btn", "=50 forms"};
    Field polymorphTid{character, "polymorphTid", "=Polymorph id"},
        polymorphStars{character, "polymorphStars", "=Stars", "=Create"};
    Field petTid{character, "petTid", "=Pet id"}, petStars{character, "petStars", "=Stars", "=Create"};
    Field questTid{character, "questTid", "=Quest id", "=Progress"};
    ui::Button questRewardBtn{character, "questRewardBtn", "=Finish the quest"};

    ui::Group world{this, "world"};
    Field damageActor{world, "damageActor", "=Actor id"}, damageValue{world, "damageValue", "=Damage", "=Hit"};
    ui::Button killAllBtn{world, "killAllBtn", "=Kill all monsters"};
    Field monsterTid{world, "monsterTid", "=Monster id"}, monsterAngle{world, "monsterAngle", "=Turned by", "=Summon"};
    // No action of its own: its state is read when the summon button is pressed.
    ui::Toggle monsterDirection{world, "monsterDirection", "=Summon it in front"};
    Field infinityFloor{world, "infinityFloor", "=Endless tower", "=Clear"},
        proofFloor{world, "proofFloor", "=Tower of proof", "=Clear"};
    Field guildDungeon{world, "guildDungeon", "=Guild dungeon", "=Open"};
    Field teleportTid{world, "teleportTid", "=Teleport", "=Go"};
    Field tutorialGroup{world, "tutorialGroup", "=Tutorial", "=Start"};
    ui::Button lastTutorialBtn{world, "lastTutorialBtn", "=The last tutorial again"};

    ui::Group samples{this, "samples"};
    ui::Button copiesBtn{samples, "copiesBtn", "=100 copies of me"}, moveBtn{samples, "moveBtn", "=Copies move"},
        standBtn{samples, "standBtn", "=Copies stand still"},
        dismantledBtn{samples, "dismantledBtn", "=Found, dismantled"}, foundBtn{samples, "foundBtn", "=Found"},
        storageBtn{samples, "storageBtn", "=Guild storage +1"},
        guildRankingDotBtn{samples, "guildRankingDotBtn", "=Dot: guild ranking"},
        foundingDotBtn{samples, "foundingDotBtn", "=Dot: founding a guild"},
        rankingDotsBtn{samples, "rankingDotsBtn", "=Dots: rankings"},
        marketDotsBtn{samples, "marketDotsBtn", "=Dots: market"};

    ui::Group program{this, "program"};
    // The value is set anew by each Refresh, in milliseconds.
    ui::Text loadingText{program, "loadingText", "=Last loading"}, loadingValue{program, "loadingValue"};
    ui::Button sdkBtn{program, "sdkBtn", "=Services"}, objectsBtn{program, "objectsBtn", "=Scene"},
        performanceBtn{program, "performanceBtn", "=Performance"}, logBtn{program, "logBtn", "=Log"},
        languageBtn{program, "languageBtn", "=Language"}, settingsBtn{program, "settingsBtn", "=Forget settings"},
        bundlesBtn{program, "bundlesBtn", "=Delete bundles"}, hatOnBtn{program, "hatOnBtn", "=Helmet on"},
        hatOffBtn{program, "hatOffBtn", "=Helmet off"}, qaOnBtn{program, "qaOnBtn", "=Marks on"},
        qaOffBtn{program, "qaOffBtn", "=Marks off"};

    GMCommand commander;
    // Lines as the commander gave them back, oldest first. Grid slots refer to them by index, so
    // entries may be added at the end but not removed or moved.
    std::vector<std::string> history;
    // Place of the shown page in the order items, character, world, samples, program; 0 starts the
    // window on the items.
    int page = 0;
    // The latest change of class; it is stopped before a new routine takes its place.
    platform::RoutineHandle classUp;
};
