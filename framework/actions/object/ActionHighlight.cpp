/*
 * Turns the glow of a scene object or an inventory item on or off, or makes it pulse. AssignValues
 * binds only the kind of target that was chosen, and Run passes the request to the matching
 * helper. The object's own Highlight or the runtime inventory then does the work, so Run returns 0
 * and waits for no fade.
 */
#include "actions/object/ActionHighlight.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Highlight.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionHighlight)

namespace Vel
{

std::shared_ptr<ActionHighlight> ActionHighlight::CreateNew_SceneObject(Highlight* highlightObject,
                                                                        HighlightType highlightType, bool isInstant)
{
    const auto step = Action::CreateNew<ActionHighlight>();
    step->highlightObject = highlightObject;
    step->highlightType = highlightType;
    step->isInstant = isInstant;
    return step;
}

std::shared_ptr<ActionHighlight> ActionHighlight::CreateNew_InventoryItem(int itemID, HighlightType highlightType,
                                                                          bool isInstant)
{
    // Borrows the other factory for the shared fields; the target kind has to be changed
    // afterwards, since it starts as SceneObject.
    const auto step = CreateNew_SceneObject(nullptr, highlightType, isInstant);
    step->whatToHighlight = WhatToHighlight::InventoryItem;
    step->invID = itemID;
    return step;
}

void ActionHighlight::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // One parameterID serves both kinds, so it may be read only as the kind that was chosen.
    if (whatToHighlight == WhatToHighlight::InventoryItem) bind.Item(invID, parameterID);
    else bind(runtimeHighlightObject, highlightObject, constantID, parameterID);
}

float ActionHighlight::Run()
{
    whatToHighlight == WhatToHighlight::SceneObject ? HighlightObject() : HighlightItem();
    return 0;
}

void ActionHighlight::HighlightObject() const
{
    Highlight* highlight = runtimeHighlightObject;
    if (!highlight) return;

    // isInstant matters just for switching on and off; the two pulses ignore it.
    switch (highlightType)
    {
    case HighlightType::Enable: isInstant ? highlight->HighlightOnInstant() : highlight->HighlightOn(); break;
    case HighlightType::Disable: isInstant ? highlight->HighlightOffInstant() : highlight->HighlightOff(); break;
    case HighlightType::PulseOnce: highlight->Flash(); break;
    case HighlightType::PulseContinually: highlight->Pulse(); break;
    }
}

void ActionHighlight::HighlightItem() const
{
    RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (isInstant && highlightType == HighlightType::Enable) inventory->HighlightItemOnInstant(invID);
    else if (isInstant && highlightType == HighlightType::Disable) inventory->HighlightItemOffInstant();
    else inventory->HighlightItem(invID, highlightType);
}

} // namespace Vel
