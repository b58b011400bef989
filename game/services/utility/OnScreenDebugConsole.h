#pragma once
#include "game/services/GenericSingleton.h"
#include <string>

namespace Systems::Reporting
{

/// Shows lines over the game, for whoever tries it on a device.
class OnScreenDebugConsole : public ::Base::GenericSingleton<OnScreenDebugConsole>
{
    REFLECT(OnScreenDebugConsole, engine::Component, _isEnabled)

public:
    void AddText(const std::string& line);
    /// Until the next line, which brings back the earlier ones.
    void ClearText() { _text.clear(); }

protected:
    void OnEnabled() override;
    void OnGui() override;

private:
    static constexpr float _height = 4500;

    bool _isEnabled = false;
    std::string _text; ///< what shows
    std::string _builder;
};

} // namespace Systems::Reporting
