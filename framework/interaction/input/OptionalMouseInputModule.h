#pragma once
#include "engine/canvas/InputModule.h"

namespace Vel
{

/// Brings the framework's cursor to the menus on canvases, whatever moves it. While keys or a controller go through the
/// menus, the pointer rests.
class OptionalMouseInputModule : public engine::InputModule
{
    REFLECT(OptionalMouseInputModule, engine::InputModule)

public:
    bool AllowMouseInput() const { return allowMouseInput; }
    void SetAllowMouseInput(bool value) { allowMouseInput = value; }

    virtual bool CanDirectlyControlMenus() const;
    void Process() override;

protected:
    const engine::MousePointer& GetMousePointerEventData(int id) override;

private:
    bool allowMouseInput = true;
    engine::MousePointer cursor;

    static engine::PressState FindPress(const std::string& inputName, bool isOverUI);
    engine::PressState FindTouchState() const;
};

} // namespace Vel
