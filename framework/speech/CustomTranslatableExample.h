#pragma once
#include "engine/scene/Component.h"
#include "speech/ITranslatable.h"

namespace Vel
{

/// To copy for a component of the game's own with a text that is translated.
class CustomTranslatableExample : public engine::Component, public ITranslatable
{
    REFLECT(CustomTranslatableExample, engine::Component, myCustomText, myCustomLineID)

public:
    std::string myCustomText;
    int myCustomLineID = -1;

    std::string GetTranslatableString(int /*index*/) const override { return myCustomText; }
    int GetTranslationID(int /*index*/) const override { return myCustomLineID; }

protected:
    void OnEnabled() override;

private:
    void OnChangeLanguage(int language);
};

} // namespace Vel
