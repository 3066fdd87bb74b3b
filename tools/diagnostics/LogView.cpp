/*
 * Keeps the latest log lines in a store that any thread may add to, and shows them in a panel.
 * Hear is hooked into the log during static initialisation and passes messages through
 * SetLogString into the store. OnFrame copies the store under its mutex when the count has moved,
 * then fills the scroll from that copy with the mutex released.
 */
#include "tools/diagnostics/LogView.h"

#include <deque>
#include <mutex>

#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using platform::Log;
using platform::LogLevel;

static PanelFactory<LogPrefabScript> factory;
static platform::Bind showConsole{ports::ShowLogConsole, [] { UIMgr::OpenPanel<LogPrefabScript>(); }};

namespace {

constexpr size_t kMostLines = 1000;

struct Line {
    std::string text;
    ui::Color color;
};
struct Lines {
    std::mutex mutex;
    std::deque<Line> texts;
    // Keeps growing when the deque is full and its size stays at 1000, so OnFrame can still tell
    // that something new came.
    uint64_t count = 0;  // of all that there ever were
};
// Others may log until the very end.
Lines& Kept() {
    static auto& lines = *new Lines;
    return lines;
}

Log::Listener next = nullptr;

void Hear(LogLevel level, const char* origin, std::string_view text) {
    LogPrefabScript::SetLogString(std::string(origin) + ": " + std::string(text),
                                  level == LogLevel::Error     ? ui::colour::kBad
                                  : level == LogLevel::Warning ? ui::colour::kWarn
                                                               : ui::colour::kText);
    // The listener that was set before this one still gets its turn.
    if (next) next(level, origin, text);
}

const bool isListening = (next = Log::SetListener(Hear), true);

}  // namespace

void LogPrefabScript::SetLogString(std::string_view text, ui::Color color) {
    Lines& lines = Kept();
    std::lock_guard lock(lines.mutex);
    lines.texts.push_back({std::string(text), color});
    if (lines.texts.size() > kMostLines) lines.texts.pop_front();
    ++lines.count;
}

LogPrefabScript::LogPrefabScript() : UIBasePanel({.form = Form::Window, .width = 760, .dock = ui::Dock::Left}) {}

void LogPrefabScript::AwakeInit() {
    UIBasePanel::AwakeInit();
    mainScroll.SetVarying(true);
    mainScroll.SetFromEnd(true);
}

void LogPrefabScript::OnFrame() {
    Lines& lines = Kept();
    std::vector<Line> texts;
    {
        std::lock_guard lock(lines.mutex);
        if (lines.count == shown) return;
        shown = lines.count;
        texts.assign(lines.texts.begin(), lines.texts.end());
    }
    // The closure owns its copy of the lines, so filling a slot needs neither the mutex nor the
    // store.
    mainScroll.Fill(int(texts.size()), [texts = std::move(texts)](int index, LogSlot& slot) {
        const Line& line = texts[size_t(index)];
        slot.logText.SetColor(line.color);
        slot.logText.SetPlain(line.text);  // it may quote players
    });
}
