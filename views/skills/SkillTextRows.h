#pragma once
#include "platform/ui/Text.h"
#include "rules/skills/SkillTexts.h"
#include "ui/kit/RondoRect.h"

// What a skill is, in the windows that explain one: a line for each, and its effect as a paragraph.
//
//     SkillTextRows infoScroll{this, "infoScroll"};
//     ui::Text effectText{this, "skillDesc"};
//
//     infoScroll.Show(SkillLogic::GetSkillInfoStrData(row.TID), effectText);
struct UISkillDetailedInfoListSlot : ui::View {
    ui::Text optionNameText{this, "nameText"}, explainText{this, "valueText"};
};

struct SkillTextRows : RondoRect<UISkillDetailedInfoListSlot> {
    using RondoRect::RondoRect;
    void Show(std::vector<SkillLogic::SkillInfoStrData> rows, ui::Text& effectText) {
        effectText.Set(rows.empty() ? std::string() : rows.back().m_Info);
        if (!rows.empty()) rows.pop_back();
        Wrap(rows);
        const int count = int(rows.size());
        SetScrollItems(count, [rows = std::move(rows)](int at, UISkillDetailedInfoListSlot& slot) {
            slot.optionNameText.Set(rows[size_t(at)].m_Title);
            slot.explainText.Set(rows[size_t(at)].m_Info);
        });
    }

private:
    // What is listed at length goes on in the lines below.
    static void Wrap(std::vector<SkillLogic::SkillInfoStrData>& rows) {
        constexpr size_t kLongest = 24;
        for (size_t at = 0; at < rows.size(); ++at) {
            const size_t comma = rows[at].m_Info.rfind(", ", kLongest - 1);
            if (rows[at].m_Info.size() <= kLongest || comma == std::string::npos) continue;
            SkillLogic::SkillInfoStrData rest{" ", rows[at].m_Info.substr(comma + 2)};
            rows[at].m_Info.resize(comma + 1);
            rows.insert(rows.begin() + ptrdiff_t(at) + 1, std::move(rest));
        }
    }
};
