#pragma once
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace Vel
{

class Char;

/// Gives a character another name, as the player reads it.
class ActionCharRename : public Action, public ITranslatable
{
    REFLECT(ActionCharRename, Action, _char, _charID, isPlayer, playerID, newName, lineID)
    STEP(Character, "Rename", "Changes the display name of a Character when subtitles are used.")

public:
    engine::Ref<Char> _char;
    int _charID = 0;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    std::string newName;
    int lineID = -1; ///< of the name's translations

    static std::shared_ptr<ActionCharRename> CreateNew(Char* characterToRename, const std::string& newName,
                                                       int translationID = -1);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    std::string GetTranslatableString(int /*index*/) const override { return newName; }
    int GetTranslationID(int /*index*/) const override { return lineID; }

private:
    engine::Ref<Char> runtimeChar;
};

} // namespace Vel
