#pragma once
#include "client/model/items/Gear.h"
#include "features/enhancement/EnhanceWindow.h"

class UICrestPanel;

// A tab of the crests' window: which of them the bag beside it holds, and what taking one does.
class CrestPage {
public:
    virtual bool Lists(const NetData::CrestInfoData& crest) const = 0;
    virtual bool IsChosen(uint64_t gsn) const = 0;  // taking it again lets it go
    virtual void Take(uint64_t gsn) = 0;
    virtual void Clear() = 0;
    virtual const char* TakeKey() const { return "CommonUI_1339"; }
    virtual uint32_t TakeSound() const { return 0; }

protected:
    ~CrestPage() = default;
};
