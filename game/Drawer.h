#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class Button;
class Image;
class Sprite;
} // namespace engine

/// Leads to the puzzle that lies in it. Once that is solved, it stands open.
class Drawer : public engine::Component
{
    REFLECT(Drawer, engine::Component, scene, openSprite)
    NEEDS(button, image)

public:
    std::string scene; ///< the global variable of this name tells whether it is solved
    engine::Ref<engine::Sprite> openSprite;

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> image;

    void Show();
    void OnFinishLoading(int saveID);
    void OnClicked();
};
