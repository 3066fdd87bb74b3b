#pragma once
#include <cstdint>
#include <span>
#include <string_view>

#include "gamedata/lookups/Lookup.h"
#include "platform/scene/Routine.h"

struct Quest_TutorialTable;
class TutorialRun;

// What ends a step.
enum class eTutorialReadyEventType : int32_t {
    EmptyClk,           // a tap anywhere
    ButtonClk,          // a widget, by its button id
    CustomEventMsg,     // something that the game tells, by name
    SelectItem,         // the item, skill or creature that the script chose
    OpenPanel,          // a panel, by its class
    CustomEventUpdate,  // what the step itself does
    NoneEvent,          // nothing: it goes on at once
    SelectMaskClk,      // a tap on what it points at, which isn't pressed
};

// Where the text stands beside the mark.
enum class TextSide : uint8_t { Below, Above, Left, Right };

struct TutorialStep {
    int row = -1;  // of the group's texts; -1 for none
    eTutorialReadyEventType ready = eTutorialReadyEventType::EmptyClk;
    std::string_view target;  // what ends it
    std::string_view tag;     // of the widget that it points at
    TextSide side = TextSide::Below;
    platform::Routine (*act)(TutorialRun&) = nullptr;  // of a CustomEventUpdate; its end ends the step
    bool (*isLeftOut)(const TutorialRun&) = nullptr;   // asked when its turn has come
};
// A SelectItem step waits for what the script chose, or for the second thing that it chose.
inline constexpr std::string_view kSecondPick = "second";
inline constexpr std::string_view kPersonTag = "person";  // the name over whom the player is sent to

// A guided tour as a table, under the number by which quests start it:
//
//     static constexpr TutorialStep kSteps[] = {
//         {0, ButtonClk, "HudPanel_Btn_Attak", "hudpanem_btn_attack", TextSide::Left},
//     };
//     static const TutorialScript script{202000, 1, kSteps};
class TutorialScript {
public:
    // It begins only when its group has exactly so many texts (0: any), and mayStart agrees.
    TutorialScript(uint32_t group, size_t rows, std::span<const TutorialStep> steps,
                   bool (*mayStart)(TutorialRun&) = nullptr);
    static const TutorialScript* Find(uint32_t group);

    const uint32_t group;
    const size_t rows;
    const std::span<const TutorialStep> steps;
    bool (*const mayStart)(TutorialRun&);

private:
    const TutorialScript* next;
    static inline const TutorialScript* all = nullptr;
};

// One that is under way, as its script sees it.
class TutorialRun {
public:
    explicit TutorialRun(const TutorialScript& script);

    const TutorialScript& script;
    const Rows<Quest_TutorialTable> rows;
    uint64_t item = 0, second = 0;  // that SelectItem steps wait for
    uint32_t NpcSelectTid = 0;      // whom the player is sent to
    uint32_t NpcShopItemTid = 0;    // what is bought from them
    bool travels = false;           // it goes on through changes of stage, as one that leads to somebody does
    bool isLost = false;            // what it needs is gone: it ends with the step
    int unusedText = -1;            // a row that no step counts
    int stepNumber = 0;             // from 1

    const TutorialStep* Step() const;
    const Quest_TutorialTable* Text() const;  // of the step, or null
    const Quest_TutorialTable* Row(uint32_t tid, uint32_t actionType) const;
    // The value that a row has for the player's class; 0 for none.
    static uint32_t GetItemTidByClassType(const Quest_TutorialTable* row);
    // As the one to pick, or the second one; false without one.
    bool TakeItem(uint32_t tid, uint32_t actionType);
    bool TakeSecond(uint32_t tid, uint32_t actionType);
    void SetSelectPossibleNPCTid();
};
