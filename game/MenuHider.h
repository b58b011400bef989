#pragma once
#include "engine/scene/Component.h"
#include <string>
#include <vector>

/// Keeps menus away while this is in the scene.
class MenuHider : public engine::Component
{
    REFLECT(MenuHider, engine::Component, menus)

public:
    std::vector<std::string> menus;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Hide();
    void OnFinishLoading(int saveID);
};
