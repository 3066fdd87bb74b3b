/*
 * Opens the panel of changed values, handing the gains over by move.
 */
#include "ui/message/HudNotices.h"

void UIMgr::ShowStatStatInfoPanel(StatGains gains) { OpenPanel<UIStatInfoPanel>(std::move(gains)); }
