#pragma once

// The settings' windows, for whoever leads there.
class UISettingPanel;
class ControlKeySettingPopup;
class ControlKeyPopup;
class UILanguageSettingPopup;
