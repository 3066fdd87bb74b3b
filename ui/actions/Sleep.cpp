/*
 * Asks the panel manager about two panels and a port about falling asleep.
 */
#include "ui/actions/Sleep.h"

#include "ui/panel/UIMgr.h"

class UISettingQuickModePanel;
class UISettingSleepModePanel;

bool UILogic::IsAsleep() {
    return UIMgr::isOpenPanel<UISettingSleepModePanel>() || UIMgr::isOpenPanel<UISettingQuickModePanel>() ||
           ports::IsFallingAsleep();
}
