using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Daily;

/// <summary>The picture of a puzzle that lacks one piece, until the day's piece drops in.</summary>
internal sealed class DayPuzzle : Component
{
    private const float TossSeconds = 0.2f, DropSeconds = 0.35f, NearEye = 2.2f;

    /// <summary>Seen from the piece's place: from behind the animal beside the picture, and up over it.</summary>
    private static readonly Vector2 Below = new(330, -210), Above = new(60, 220);

    private readonly SceneObject _piece;

    /// <param name="completed">Called when the piece is in its place.</param>
    public DayPuzzle(float size, Action completed)
    {
        // All parts have the same scale, so that each fits its place in the picture.
        Image gap = Icon("puzzleGap", size).At(0, 0), flash = Icon("puzzleGap", size).At(0, 0);
        _piece = Icon("puzzlePiece", size).At(0, 0).SceneObject;
        gap.Tint = Color.Hex("C98B55");
        var sparks = Sparkles(620);
        var puzzle = Group(
            size, size, Icon("puzzleDone", size).At(0, 0), gap, _piece.Off(), flash.Off(), Group(0, 0).At(-size * 0.11f, 0).With(sparks))
            .With(this);
        Completion =
        [
            Call(Toss), Pause(TossSeconds), Call(Drop), Pause(DropSeconds),
            Sound(SoundFxType.TileClick), Haptic(), Hide(gap.SceneObject, _piece), Call(sparks.Play), Call(completed),
            Meanwhile(Fade(flash.SceneObject, 0, 0.45f, from: 1)), Pulse(puzzle, 1.07f, 0.3f), Pause(0.15f),
        ];
    }

    public BaseCommand[] Completion { get; }

    private void Toss()
    {
        var motion = PartMotion.Of(_piece);
        _ = motion.Alpha(1, 0.05f).From(0).Ease(Ease.Linear);
        _ = motion.Scale(NearEye, TossSeconds).From(new Vector2(0.7f)).Ease(Ease.OutQuad);
        _ = motion.Offset(Above, TossSeconds).From(Below).Ease(Ease.OutQuad);
        _ = motion.Angle(-22, TossSeconds).From(80).Ease(Ease.OutQuad);
    }

    /// <summary>The piece falls away from the viewer, faster and faster.</summary>
    private void Drop()
    {
        var motion = PartMotion.Of(_piece);
        _ = motion.Scale(1, DropSeconds).Ease(Ease.InCubic);
        _ = motion.Offset(Vector2.Zero, DropSeconds).Ease(Ease.InCubic);
        _ = motion.Angle(0, DropSeconds).Ease(Ease.InQuad);
    }
}
