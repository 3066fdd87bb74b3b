#pragma once
#include <memory>
#include <string>
#include <vector>

#include "libs/common/StateSets.h"
#include "platform/render/Views.h"

class QVCameraView;
class QVCameraViewAgent;

// Disturbs the camera for a time, after its view has placed it.
class QVCameraFilter {
public:
    explicit QVCameraFilter(float duration = -1) : duration(duration) {}  // -1: until it is switched off
    virtual ~QVCameraFilter() = default;

    bool isActivated() const { return owner; }
    void Active(QVCameraView& view);  // an active one begins anew
    void Deactive();
    void Update();

protected:
    virtual void OnUpdate(platform::Object& camera) = 0;

private:
    QVCameraView* owner = nullptr;
    float duration, elapsed = 0;
};

// Trembles.
class QVCameraShakeFilter : public QVCameraFilter {
public:
    QVCameraShakeFilter(float duration, float intensity, float multiplier)
        : QVCameraFilter(duration), intensity(intensity), multiplier(multiplier) {}

private:
    void OnUpdate(platform::Object& camera) override;
    float intensity, multiplier;  // metres, and how much of that also turns it
};

// A way to look at things. Rates are shares a second, distances metres.
class QVCameraView : public QVState {
public:
    float sensitiveLoc = 3.4f, sensitiveRot = 3.4f;
    float curDistance = 5, maxDistance = 10, minDistance = 1.6f;
    bool isLerpsLoc = false, isLerpsRot = false;
    bool freezed = false;  // stays where it is

    void AddFilter(std::unique_ptr<QVCameraFilter> filter) { filters.push_back(std::move(filter)); }
    void ActiveFilter(int index);
    void DeactiveFilter(int index);
    void DeactiveFilters();
    void _Update() override;

protected:
    friend class QVCameraFilter;
    friend class QVCameraViewAgent;
    void OnEnter() override {}
    void OnLeave() override { DeactiveFilters(); }
    virtual void OnFinishedFilter(QVCameraFilter&) {}

    platform::Object* Target() const;  // what it shows; null while there is nothing
    platform::Object* Camera() const;
    void ClampDistance() { curDistance = std::min(std::max(curDistance, minDistance), maxDistance); }

private:
    QVCameraViewAgent* agent = nullptr;
    std::vector<std::unique_ptr<QVCameraFilter>> filters;
};

// Places a camera through one of its views, after all else has moved.
class QVCameraViewAgent final : public platform::Component {
public:
    QVCameraViewAgent() = default;
    QVCameraViewAgent(const QVCameraViewAgent&) = delete;

    platform::Ref<platform::Object> viewTarget;
    platform::Ref<platform::CameraView> cameraTarget;

    // Throws when the key is taken. The first one named `Start` begins.
    template <class View>
    View& AddCameraView(std::string_view key, std::unique_ptr<View> view) {
        View& added = *view;
        added.agent = this;
        views.RegisterState(key, std::move(view));
        return added;
    }
    void Start(std::string_view key) { views.SetState(key); }
    void SetCameraView(std::string_view key) {  // nothing changes before Start
        if (GetCurrentCameraView()) Start(key);
    }
    QVCameraView* GetCameraView(std::string_view key) const { return views.GetState(key); }
    QVCameraView* GetCurrentCameraView() const {
        QVCameraView* current = views.GetCurrentState();
        return current && current->IsEntered() ? current : nullptr;
    }
    std::vector<std::string> GetCameraViewKeysToArray() const { return views.GetStateKeys(); }

private:
    void OnLate() override { views.OnUpdateState(); }
    QVStateSet<std::string, QVCameraView> views;
};
