// What a phone does by vibrating: the whole interface trembles for a moment.
#include "client/settings/SettingPanelFunction.h"
#include "platform/ui/Motion.h"
#include "ui/panel/UIMgr.h"

static platform::Bind tremble{ports::TrembleScreen, [] {
                                  constexpr float kWays[] = {7, -6, 5, -4, 2, 0};
                                  constexpr double kStep = 0.05;
                                  ui::Node* all = UIMgr::GetUICanvas();
                                  if (!all) return;
                                  platform::Sequence steps(all->Life());
                                  for (const float way : kWays) steps.Add(ui::MoveTo(all, {way, 0}, kStep));
                              }};
