#pragma once
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "tests/support/TemporaryGame.h"
#include <gtest/gtest.h>

/// A test in a running game; each has one of its own.
class SceneTest : public testing::Test, protected TemporaryGame
{
protected:
    using TemporaryGame::Run;

    static engine::SceneObject& AddObject(std::string name = "Object")
    {
        return engine::scenes.CreateObject(std::move(name));
    }

    /// On an object of its own.
    template <class T>
    static T& Add(std::string name = "Object")
    {
        return AddObject(std::move(name)).AddComponent<T>();
    }
};
