#pragma once
#include <vector>

#include "client/reddot/ReddotTypes.h"
#include "platform/ui/Node.h"

// Which of a content's values a badge counts.
enum class eCheckValueType : uint8_t { MainValue, SubValue, TotalValue };

// The red dot at the corner of a button, tab or slot: shown while what it watches has something new.
//
//     UIMgr::CreateReddotObject(&mailBtn, {eReddotContentsType::Mail});
class ReddotObject : public ui::Node {
public:
    ReddotObject(Node* parent, const char* name);
    ReddotObject(Node& parent, const char* name) : ReddotObject(&parent, name) {}

    // Without values, or with only 0, it shows for anything new in its contents.
    void Init(std::vector<eReddotContentsType> contents, std::vector<uint64_t> values = {},
              eCheckValueType check = eCheckValueType::TotalValue);
    void SetContenstValue(std::vector<uint64_t> values);
    void Clear();
    // The player has looked at what it marks.
    void ReddotDataClear();

private:
    void Refresh();
    bool HasNews(eReddotContentsType content, uint64_t value) const;

    std::vector<eReddotContentsType> contents;
    std::vector<uint64_t> values;
    bool isForAny = true;
    eCheckValueType check = eCheckValueType::TotalValue;
};

namespace UIMgr {
// The target's badge, made when it has none.
ReddotObject* CreateReddotObject(ui::Node* target, std::vector<eReddotContentsType> contents,
                                 std::vector<uint64_t> values = {});
// Whatever it marked isn't there any more.
void ClearReddotObject(ui::Node* target);
// Bound only when there are values.
ReddotObject* CreateRedDotObjectsSub(ui::Node* target, std::vector<eReddotContentsType> contents,
                                     std::vector<uint64_t> values);
}  // namespace UIMgr
