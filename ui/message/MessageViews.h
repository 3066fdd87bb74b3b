#pragma once
#include <optional>

#include "ui/panel/UIBasePanel.h"

// Where something of that width has room: beside docked windows, from the middle of the screen. None: over a window.
std::optional<float> RoomBesideWindows(float width);

// The views of the message queue. They stand over everything else and let taps through.

class MessageView : public UIBasePanel {
public:
    MessageView() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    void OnLate() override;

protected:
    // While a window is open, the line stands in the strip of its title, which is free in the middle.
    void StandsAt(ui::Node& line, float fromTop);

private:
    ui::Node* line = nullptr;
    float fromTop = 0;
};

// A line in the middle of the screen. One that is too long moves along, which gives it more time.
class UIToastMessage : public MessageView {
public:
    void AwakeInit() override;
    void ShowText(std::string_view text);
    float LeastLifeTime() const { return leastLifeTime; }  // until one that moves has asked for more

private:
    float leastLifeTime = 0;
    ui::Group window{this, "window"};
    ui::Text message{window, "message"};
};

// A line with the look of its class.
class MessageLine : public MessageView {
public:
    MessageLine(std::string_view look, float fromTop) : look(look), fromTop(fromTop) {}
    void AwakeInit() override;
    void ShowText(std::string_view text);

private:
    std::string_view look;
    float fromTop;
    ui::Text message{this, "message"};
};

class UIToastErrorMassage : public MessageLine {
public:
    UIToastErrorMassage();
};
class UIToastErrorLog : public MessageLine {
public:
    UIToastErrorLog();
};
class UIBroadCastMessage : public MessageLine {
public:
    UIBroadCastMessage();
    void AwakeInit() override;
};

// A banner of one line, or of a title with a line that may scroll.
class UISystemMessagePanel : public MessageView {
public:
    void AwakeInit() override;
    void Init(std::string_view text);
    void Init(std::string_view title, std::string_view sub);
    float GetScrollLifeTime() const;  // what the second line needs to be read; 0 when it fits

private:
    Routine Scroll(float distance);
    ui::Group banner{this, "banner"};
    ui::Text titleText{banner, "titleText"};
    ui::Group subTextMask{banner, "subTextMask"};
    ui::Text subText{subTextMask, "subText"};
};

// Shows that the game waits for an answer. Nothing can be pressed meanwhile; for a short wait nothing is seen either.
class UIIndicatorPanel;
template <>
struct OpenArgs<UIIndicatorPanel> : Takes<float, float> {};  // seconds until it is seen, until it gives up

class UIIndicatorPanel : public UIBasePanel {
public:
    UIIndicatorPanel() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;
    Routine LateInit(float EnableImgTime, float lifeTime);
    void OnLate() override;
    // For a long wait: a sentence and a button that leads out, under the wheel. It doesn't give up while they show.
    void OfferWayOut(std::string_view sentence, std::string_view wayOut, platform::Bound<void()> leave);
    void TakeBackWayOut() { longWait.SetActive(false); }

private:
    ui::Button cover{this, "cover"};
    ui::Icon wheel{this, "wheel"};
    ui::Group longWait{this, "longWait"};
    ui::Text sentenceText{longWait, "sentenceText"};
    ui::Button leaveBtn{longWait, "leaveBtn"};
};
