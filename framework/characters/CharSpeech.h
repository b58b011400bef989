#pragma once
#include "characters/animation/LipSyncShape.h"
#include "engine/core/Ref.h"
#include <string>
#include <vector>

namespace engine
{
class Sprite;
}

namespace Vel
{

class Char;
class CursorIconBase;
class Expression;
class LipSyncTexture;
class Shapeable;
class Speech;

/// The face of a character: its mouth moves with the line that it says, and it wears an expression.
class CharSpeech
{
public:
    static constexpr int noExpression = 99; ///< an ID

    explicit CharSpeech(Char& character) : character(character) {}

    engine::Ref<Speech> line;                   ///< that it says
    engine::Ref<Shapeable> shapeable;           ///< its blend shapes
    engine::Ref<LipSyncTexture> lipSyncTexture; ///< its mouth, as a texture
    engine::Ref<Expression> expression;

    void FindParts();
    bool IsTalking() const;
    void OnStart(Speech* speech);
    void OnStop(Speech* speech);

    // Its mouth
    void StartLipSync(std::vector<LipSyncShape> newShapes);
    void EndLipSync() { isLipSyncing = false; }
    /// Each frame while it talks.
    void Update();
    void Stop();
    int GetFrame() const;
    float GetFrameNormalised() const;
    bool MovesSceneObject() const;

    void SetExpression(int ID);
    void SetExpression(const std::string& name);
    void ClearExpression();
    int GetExpressionID(const std::string& label) const;

    CursorIconBase* GetPortrait() const;
    engine::Sprite* GetPortraitSprite() const;

private:
    Char& character;
    std::vector<LipSyncShape> shapes;
    bool isLipSyncing = false;

    void CloseMouth();
};

} // namespace Vel
