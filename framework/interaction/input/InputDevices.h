#pragma once
#include "engine/input/Touch.h"
#include "interaction/dragging/DragState.h"
#include "interaction/input/SimulateInputType.h"
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

/// Reads the devices, or what stands in for them. Names that the game doesn't define read as not pressed.
class InputDevices
{
public:
    bool InputGetButtonDown(std::string_view axis, bool showError = false);
    bool InputGetButtonUp(std::string_view axis) const;
    bool InputGetButton(std::string_view axis);
    float InputGetAxis(std::string_view axis) const;
    float InputGetAxisRaw(std::string_view axis) const; ///< also while the input is switched off
    bool InputGetMouseButton(int button) const;         ///< 0 for the first
    bool InputGetMouseButtonDown(int button) const;
    engine::Vector2 InputMousePosition(bool isLocked) const;
    int InputTouchCount() const;
    int InputTouchFinger(int index) const; ///< stays the same for as long as the finger is down
    engine::Vector2 InputTouchPosition(int index) const;
    engine::Vector2 InputTouchDeltaPosition(int index) const;
    engine::TouchPhase InputTouchPhase(int index) const;
    engine::Vector2 InputGetFreeAim(bool isLocked, float scaleFactor = 1) const;
    bool InputAnyKeyDown() const;

    /// As if the player did it, for one frame. A button counts as pressed for whoever asks first.
    void SimulateInput(SimulateInputType inputType, std::string name, float value);
    void SimulateInputButton(std::string button) { SimulateInput(SimulateInputType::Button, std::move(button), 1); }
    void SimulateInputAxis(std::string axis, float value)
    {
        SimulateInput(SimulateInputType::Axis, std::move(axis), value);
    }

    // What answers in place of the devices, where it is set. It ends with the scene.
    using InputButtonDelegate = std::function<bool(std::string_view buttonName)>;
    using InputAxisDelegate = std::function<float(std::string_view axisName)>;
    using InputMouseButtonDelegate = std::function<bool(int button)>;
    using InputMouseDelegate = std::function<engine::Vector2(bool isLocked)>;
    using InputTouchDelegate = std::function<engine::Vector2(int index)>;
    using InputTouchPhaseDelegate = std::function<engine::TouchPhase(int index)>;
    InputButtonDelegate InputGetButtonDownDelegate;
    InputButtonDelegate InputGetButtonUpDelegate;
    InputButtonDelegate InputGetButtonDelegate;
    InputAxisDelegate InputGetAxisDelegate;
    InputMouseButtonDelegate InputGetMouseButtonDelegate;
    InputMouseButtonDelegate InputGetMouseButtonDownDelegate;
    InputMouseDelegate InputMousePositionDelegate;
    InputTouchDelegate InputTouchPositionDelegate;
    InputTouchDelegate InputTouchDeltaPositionDelegate;
    InputTouchPhaseDelegate InputGetTouchPhaseDelegate;
    InputMouseDelegate InputGetFreeAimDelegate;
    std::function<int()> InputTouchCountDelegate;
    std::function<int(int index)> InputTouchFingerDelegate;
    std::function<DragState(DragState current)> InputGetDragStateDelegate;

    virtual engine::Vector2 LockedCursorPosition() const = 0;

protected:
    ~InputDevices() = default;

private:
    struct SimulatedInput
    {
        std::string name;
        float value;
        SimulateInputType inputType;
        long lastFrame;

        bool IsOver() const;
    };
    std::vector<SimulatedInput> simulatedInputs;
    std::set<std::string, std::less<>> reportedInputs; ///< which the project lacks

    bool TakeSimulatedButton(std::string_view name);
    const SimulatedInput* FindSimulatedAxis(std::string_view name) const;
};

} // namespace Vel
