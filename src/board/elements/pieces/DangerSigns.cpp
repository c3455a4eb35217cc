/*
 * Starts and stops the shake on a piece's gem, and marks the piece through its object's tag. The
 * tag is a single value, so Calm replaces whatever tag the piece had.
 */
#include "board/elements/pieces/DangerSigns.h"

#include "board/animation/feedback/ShakeShakeShake.h"
#include "board/view/ViewPiece.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View::DangerSigns {

namespace {

constexpr float TRANSITION_SECONDS = 0.4f;

} // namespace

void Tremble(ViewPiece& piece, float intensity, float speed)
{
    if (piece.BaseGem) {
        ShakeShakeShake::Begin(piece.BaseGem, intensity, TRANSITION_SECONDS, speed);
    }
}

void RaiseAlarm(ViewPiece& piece)
{
    piece.Owner().SetTag(std::string(TAG));
}

void Calm(ViewPiece& piece)
{
    ShakeShakeShake::Stop(piece.BaseGem, TRANSITION_SECONDS);
    piece.Owner().SetTag("Untagged");
}

} // namespace Tessarine::View::DangerSigns
