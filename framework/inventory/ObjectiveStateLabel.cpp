/*
 * Translates the label of a state type by its line ID, as one of the texts of objectives.
 */
#include "inventory/ObjectiveStateLabel.h"
#include "engine/reflect/Register.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

REGISTER_TYPE(Vel::ObjectiveStateLabel)

namespace Vel
{

std::string ObjectiveStateLabel::GetLabel(int languageNumber) const
{
    return RuntimeLanguages::Translate(label, lineID, languageNumber, Vel_TextType::Objective);
}

} // namespace Vel
