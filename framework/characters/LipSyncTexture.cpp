/*
 * Swaps a texture on one material of a renderer to show the current mouth shape. SetFrame stores
 * the index it is given and draws either at once or, with affectInLateUpdate, when OnLateFrame
 * repeats the call later in the frame. The index counts into textures, which is sized to the
 * phonemes of the speech manager.
 */
#include "characters/LipSyncTexture.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::LipSyncTexture)

namespace Vel
{

void LipSyncTexture::LimitTextureArray()
{
    // Textures beyond the number of phonemes are lost, and missing ones are added empty.
    textures.resize(KickStarter::speechManager()->phonemes.size());
}

void LipSyncTexture::OnLateFrame()
{
    if (affectInLateUpdate) SetFrame(thisFrameIndex, true);
}

void LipSyncTexture::SetFrame(int textureIndex, bool fromLateUpdate)
{
    // Stored before the checks, because in late mode a direct call does no more than this and
    // OnLateFrame draws from it.
    thisFrameIndex = textureIndex;
    if (textureIndex < 0 || textureIndex >= std::ssize(textures) || fromLateUpdate != affectInLateUpdate ||
        !skinnedMeshRenderer)
        return;

    engine::Material* material = materialIndex < 0 ? nullptr : skinnedMeshRenderer->GetOwnMaterial(materialIndex);
    if (!material)
    {
        return VelDebug::LogWarning("Cannot find material index " + std::to_string(materialIndex) +
                                        " on the skinned mesh renderer of " + skinnedMeshRenderer->GetName(),
                                    skinnedMeshRenderer);
    }
    if (engine::Ref<engine::Texture>* texture = material->FindTexture(propertyName)) *texture = textures[textureIndex];
}

} // namespace Vel
