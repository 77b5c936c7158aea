using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// A leaf of the beanstalk, with the number of players who stand on it. When all have left, it hangs down. The top leaf is golden and never hangs.
/// </summary>
public sealed class CrocStepEntryView : Component
{
    private const float Width = 500, Height = 174;

    /// <summary>The angle by which an abandoned leaf hangs down, in degrees.</summary>
    private const float Hanging = 16;

    /// <summary>The leaf that the players stand on is larger than the others.</summary>
    private const float Grown = 1.14f;

    /// <summary>The leaves from the lowest step upwards. After the last one, they repeat. No two neighbours look the same.</summary>
    private static readonly (string Picture, float Width, float Turn)[] Leaves =
        [("beanLeafWide", 500, 3), ("beanLeafRound", 476, 0), ("beanLeafYoung", 486, 5), ("beanLeafRound", 500, 5), ("beanLeafWide", 466, -2), (
            "beanLeafYoung", 440, 1)];

    /// <summary>
    /// Places relative to the middle of a leaf that grows to the right: the player, a friend on either side, three behind them,
    /// and one for a player who is about to fall.
    /// </summary>
    private static readonly Vector2[] OnLeaf = [new(-20, 84), new(-152, 64), new(126, 76), new(-98, 152), new(66, 154), new(192, 134), new(206, 86)];

    /// <summary>Fewer, since the camera is near.</summary>
    private static readonly Vector2[] OnTop =
        [new(-194, 104), new(152, 78), new(264, 86), new(310, 104)];

    private readonly ScenarioBase _idleScenario, _activeScenario, _outroScenario, _inactiveScenario, _crowdScenario;
    private readonly SceneObject _glow, _crowd, _leaf;
    private readonly LeafGuests? _guests;
    private readonly LocalizedText _count;

    /// <param name="step">From 1.</param>
    /// <param name="place">The middle of the leaf, relative to the beanstalk.</param>
    /// <param name="fallingTarget">The place where players land who fall from this leaf.</param>
    /// <param name="isTop">True for the golden leaf with the prize.</param>
    public CrocStepEntryView(int step, Vector2 place, Vector2 fallingTarget, bool isTop)
    {
        var side = MathF.Sign(place.X);
        var (picture, width, turn) = Leaves[(step - 1) % Leaves.Length];
        var leaf = _leaf = isTop
            ? Group(Width, Height, Leaf("beanLeafGold", 330, -1, 8).At(-158, 0), Leaf("beanLeafGold", 330, 1, 8).At(158, 0))
            : Group(
                Width, Height, Leaf(picture, width, side, turn).At(side * (width - Width) / 2, 0),
                (_guests = new LeafGuests(step, side)).At(0, 0));
        Group(Width, Height,
            _glow = (isTop ? FaintGlow() : Glow(620)).SceneObject.At(0, 76).Off(), leaf.At(0, 0),
            _crowd = Sunk(Orange, 178, 66, Row(8, Icon("team", 50), _count = Hugging(Label("", Number.On(Orange).At(46), 0), 96)).At(0, 0))
                .At(side * 20, -68)
                .Off())
            .At(place.X, place.Y).With(this);
        PlayersTargets = [.. (isTop ? OnTop : OnLeaf).Select(one => new Vector3(place.X + (isTop ? 1 : side) * one.X, place.Y + one.Y, 0))];
        FallingTargets = [new Vector3(fallingTarget, 0)];
        maxPlayersToShow = PlayersTargets.Length - FallingTargets.Length;
        _idleScenario = [Turn(leaf, 0, 0)];
        _activeScenario = [Shift(leaf, y: -16, seconds: 0.1f), Shift(leaf, y: 8, seconds: 0.12f), Shift(leaf, seconds: 0.1f)];
        _outroScenario = [Turn(leaf, -side * (Hanging + 9), 0.28f), Turn(leaf, side * 14, 0.16f), Turn(leaf, -side * 5, 0.14f)];
        _inactiveScenario = [Turn(leaf, -side * Hanging, 0)];
        _crowdScenario = [Pop(_crowd, 0.3f)];
    }

    public Vector3[] FallingTargets { get; }
    public Vector3[] PlayersTargets { get; }
    public int maxPlayersToShow { get; }

    public void Idle() => _idleScenario.ExecuteSafe();
    public void Shake() => _activeScenario.ExecuteSafe();
    public void Fall() => _outroScenario.ExecuteSafe();

    public void Hide()
    {
        _guests?.SceneObject.Off();
        _inactiveScenario.ExecuteSafe();
    }

    /// <summary>Players are about to land here, so the animals on the leaf fly away.</summary>
    public void MakeRoom() => _guests?.FlyAway();

    public void PutPlayersOnEntry(List<CrocPlayerView> players)
    {
        foreach (var (index, player) in players.Index())
            player.ImmediateMove(PlayersTargets[index % PlayersTargets.Length]);
    }

    /// <summary>Shows how many players stand here. Without any, no number is shown.</summary>
    public void ShowCrowd(int count, bool withPlayer)
    {
        _glow.Active = withPlayer && count > 0;
        _crowd.Active = count > 0;
        _count.SetNonLocalizedText(count.ToLocalizedIntFormatNumber("N0"));
        _ = PartMotion.Of(_leaf).Scale(_guests != null && count > 0 ? Grown : 1, 0.25f);
        if (count == 0)
            return;
        _guests?.SceneObject.Off();
        _crowdScenario.ExecuteSafe();
    }

    /// <summary>A weak glow. A stronger one would outshine the white castle behind it.</summary>
    private static Image FaintGlow()
    {
        var glow = Glow(620);
        glow.Tint = glow.Tint.Fade(0.15f);
        return glow;
    }

    /// <summary>The picture shows a leaf that grows to the right, so it is mirrored for the other side.</summary>
    private static SceneObject Leaf(string picture, float width, int side, float turn)
    {
        var leaf = Icon(picture, width).SceneObject.At(0, 0).Turn(side * turn);
        leaf.Transform.LocalScale = new Vector3(side, 1, 1);
        return leaf;
    }

    private static SceneObject Sunk(Look look, float width, float height, SceneObject part)
    {
        var plate = Group(width, height, part);
        plate.Add(new Image { Sprite = Surfaces.Sunk(look, 26), Mode = ImageMode.Sliced });
        return plate;
    }
}
