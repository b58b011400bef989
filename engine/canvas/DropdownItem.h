#pragma once
#include "engine/canvas/Toggle.h"

namespace engine
{

class Dropdown;

/// One option in the open list of a dropdown.
class DropdownItem : public Toggle, public CancelHandler
{
    REFLECT(DropdownItem, Toggle)

public:
    Ref<Dropdown> dropdown;
    int option = 0;

    void OnSelect() override;
    void OnSubmit() override;
    void OnCancel() override;
};

} // namespace engine
