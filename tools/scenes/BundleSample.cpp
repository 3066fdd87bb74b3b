/*
 * Shows which bundles a test folder on the content server would deliver, and fetches them. OnStart
 * builds the address and makes the group, Compare asks it for the list, and Update puts that list
 * into states and starts the fetching. The callbacks of the fetching write into states, from which
 * Refresh draws the rows. The Again button is off from Compare until the last callback, so that a
 * press can't start a second round during the first.
 */
#include "core/GameCoreSetting.h"
#include "libs/bundle_module/HalcyBundleProvider.h"
#include "platform/base/Log.h"
#include "platform/text/Format.h"
#include "tools/scenes/ScenePanel.h"
#include "tools/scenes/ToolScene.h"

using platform::Format;

namespace {

struct BundleRow : ui::View {
    ui::Text nameText{this, "nameText"}, sizeText{this, "sizeText"}, stateText{this, "stateText"};
};

// Counts the bundles that differ from those of a test server, fetches them, and tells how it went.
class SampleBundleManager final : public ScenePanel {
public:
    SampleBundleManager() : ScenePanel({.form = Form::Window, .width = 760, .height = 640}) {}

private:
    // The platform's folder there, and the name of the list in it.
    static const std::string& GetPlatformKind() { return GameCoreSetting::instance()->BundleFolder; }

    void AwakeInit() override {
        ScenePanel::AwakeInit();
        againBtn.OnClick(ui::Sound::Press, [this] { Compare(); });
    }
    void OnStart() override {
        const std::string address =
            GameCoreSetting::instance()->ContentServer + "/bundles/VHTest/AssetBundles/" + GetPlatformKind();
        addressText.SetPlain(address);
        bundleGroup = HalcyBundleProvider::Instance()->CreateBundleGroup("SampleGroup_A", address, GetPlatformKind());
        Compare();
    }

    void Compare() {
        againBtn.SetInteractable(false);
        Tell(countText, "RevisionCount: ...");
        // The result of the last round goes before the new one is asked for. Its rows stay until
        // the answer comes, since Update is what clears states.
        resultText.Set("");
        emptyText.SetActive(false);
        bundleGroup->ProcessRevision({this, [this](const std::vector<VerifiedBundle>& bundles) { Update(bundles); }});
    }
    void Update(const std::vector<VerifiedBundle>& verifiedBundles) {
        Tell(countText, Format("RevisionCount: {0}", verifiedBundles.size()));
        totalGauge.Set(0);
        states.Clear();
        // Rows are keyed by name, so two entries of the same name would share one row while the
        // count above tells both.
        for (const VerifiedBundle& bundle : verifiedBundles) states[bundle.name] = {bundle.size, "waits"};
        Refresh();
        bundleGroup->ProcessRevision(
            {this,
             [this](std::string_view name, float progress, float total) {
                 platform::Log::Info(
                     "Bundles", "{}",
                     Format("BundleName: {0} / Progress: {1} / Progress(Total): {2}", name, progress, total));
                 // The progress is a fraction here, so 0.5 is shown as 50 %. The total goes to the
                 // gauge as it is.
                 Show(name, Format("{0:0} %", progress * 100));
                 totalGauge.Set(total);
             }},
            {this,
             [this](std::string_view name, bool retError) {
                 platform::Log::Info("Bundles", "BundleName: {} / retError: {}", name, Flag(retError));
                 Show(name, retError ? "failed" : "fetched");
             }},
            {this, [this](bool retError) {
                 Tell(resultText, Format("Varification Finished!!  / retError: {0}", Flag(retError)));
                 resultText.SetColor(retError ? ui::colour::kBad : ui::colour::kGood);
                 emptyText.Set(retError ? "The server's list didn't come." : "There is nothing to fetch.");
                 // The text is set for either outcome but seen only when there are no rows;
                 // otherwise resultText and the rows tell how it went.
                 emptyText.SetActive(states.IsEmpty());
                 // A round without any progress call would otherwise leave the gauge at the 0 that
                 // Update gave it.
                 if (!retError) totalGauge.Set(1);
                 againBtn.SetInteractable(true);
             }});
    }

    static const char* Flag(bool flag) { return flag ? "True" : "False"; }
    static void Tell(ui::Text& line, std::string_view text) {
        // The text is passed as an argument and not as the format, so braces in it are logged as
        // they are.
        platform::Log::Info("Bundles", "{}", text);
        line.Set(text);
    }
    void Show(std::string_view bundle, std::string_view text) {
        // A name that isn't in the list yet gets a new row here, with size 0. The redraw is only
        // asked for, as progress may come often.
        states[bundle].text = text;
        RefreshLater();
    }
    // The list may have grown since it was counted.
    void Refresh() override {
        const auto fill = [this](int index, BundleRow& row) {
            const auto& [name, state] = *std::next(states.begin(), index);
            row.nameText.SetPlain(name);
            // The size is a double, so the division keeps the fraction: 1500 becomes 1.5 kB.
            row.sizeText.Set(Format("{0:N1} kB", state.size / 1000));
            row.stateText.Set(state.text);
        };
        bundleScroll.SetScrollItems(states.Count(), fill, false);
    }

    struct State {
        double size = 0;
        std::string text;
    };
    platform::OrderedMap<std::string, State> states;
    // Null until OnStart gets it from the provider, so Compare must not run before that. This
    // class doesn't delete it.
    HalcyBundleGroup* bundleGroup = nullptr;

    ui::Text title{this, "title", "=Bundles of a test server"};
    ui::Text addressText{this, "addressText"}, countText{this, "countText"};
    ui::Gauge totalGauge{this, "totalGauge"};
    RondoRect<BundleRow> bundleScroll{this, "bundleScroll"};
    ui::Text emptyText{this, "emptyText"};
    ui::Text resultText{this, "resultText"};
    ui::Button againBtn{this, "againBtn", "=Again"};
};

ToolScene scene{"BundleSample", ToolScene::Needs::Nothing,
                [] { platform::Object::Create("SampleBundleManager")->Add<SampleBundleManager>(); }};

}  // namespace
