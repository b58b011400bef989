#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "tests/support/FrameworkTest.h"

/// Game cameras before an empty scene.
class CameraFixture : public FrameworkTest
{
protected:
    /// With an engine camera that sees 10 units from top to bottom.
    template <class T>
    static T& AddCamera(const engine::Vector3& position = {}, std::string name = "View")
    {
        engine::SceneObject& object = AddObject(std::move(name));
        object.transform.SetPosition(position);
        object.AddComponent<engine::Camera>();
        return object.AddComponent<T>();
    }

    static void Resize(int width, int height) { engine::painter.OpenInMemory(width, height); }
};
