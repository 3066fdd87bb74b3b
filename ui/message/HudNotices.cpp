#include "ui/message/HudNotices.h"

void UIMgr::ShowDropItemToast(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count) {
    ports::AddDropItem(isDisassembled, itemTid, enchantGrade, count);
}
void UIMgr::ShowExpCpDrop(uint32_t exp, uint32_t gold) {
    if (exp) ports::AddMiniDrop(false, exp);
    if (gold) ports::AddMiniDrop(true, gold);
}

void UIMgr::ShowStatStatInfoPanel(StatGains gains) { OpenPanel<UIStatInfoPanel>(std::move(gains)); }
