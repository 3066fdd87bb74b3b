/*
 * A panel of labelled lines: CreateObject takes a name, a title, a hint and an action called with
 * a string, and the panel owns its Field objects.
 */
#pragma once
#include <memory>

#include "tools/gm/Field.h"
#include "ui/panel/UIBasePanel.h"

// Runs what the publisher's services offer, one line each.
class SDKToolPanel : public UIBasePanel {
public:
    SDKToolPanel();
    void AwakeInit() override;

private:
    using Action = platform::Callback<void(const std::string& input)>;
    void CreateObject(const char* name, const char* title, const char* hint, Action action);

    ui::Text title{this, "title", "=Services"};
    ui::Button CloseBtn{this, "closeBtn"};
    std::vector<std::unique_ptr<Field>> lines;
};
