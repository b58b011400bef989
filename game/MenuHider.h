#pragma once
#include "engine/scene/Component.h"

/// Keeps a menu away while this is in the scene.
class MenuHider : public engine::Component
{
    REFLECT(MenuHider, engine::Component, menu)

public:
    std::string menu;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Hide();
    void OnFinishLoading(int saveID);
};
