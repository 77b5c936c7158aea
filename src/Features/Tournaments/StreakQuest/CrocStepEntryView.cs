using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>One step of the ladder. The top one is a cloud, which is painted already and never breaks.</summary>
public sealed class CrocStepEntryView : Component
{
    public const float Width = 400;

    private readonly ScenarioBase _idleScenario, _activeScenario, _outroScenario, _inactiveScenario;

    /// <param name="place">Its middle, in the ladder.</param>
    /// <param name="places">Where one stands on it, seen from its middle; the first is the player's.</param>
    /// <param name="depth">So far below one is out of sight.</param>
    /// <param name="isTop">It is the cloud.</param>
    public CrocStepEntryView(Vector2 place, Vector2[] places, float depth, bool isTop)
    {
        var leaf = Icon("beanLeaf", Width).At(0, 0).SceneObject;
        leaf.Turn(place.X < 0 ? 4 : -4);
        leaf.Active = !isTop;
        Group(Width, 130, leaf).At(place.X, place.Y).With(this);
        PlayersTargets = [.. places.Select(one => new Vector3(place + one, 0))];
        FallingTargets = [.. Enumerable.Range(0, 4).Select(index => new Vector3(place.X / 2 + (index - 1.5f) * 170, depth, 0))];
        _idleScenario = [Move(leaf, seconds: 0), Fade(leaf, isTop ? 0 : 1, 0)];
        _activeScenario = [Move(leaf, y: -16, seconds: 0.1f), Move(leaf, y: 8, seconds: 0.12f), Move(leaf, seconds: 0.1f)];
        _outroScenario = [Move(leaf, x: 8, seconds: 0.05f), Move(leaf, x: -8, seconds: 0.05f), Meanwhile(Move(leaf, y: -160, seconds: 0.45f)), Fade(leaf, 0, 0.4f)];
        _inactiveScenario = [Fade(leaf, 0, 0)];
    }

    public Vector3[] FallingTargets { get; }
    public Vector3[] PlayersTargets { get; }
    public int maxPlayersToShow => PlayersTargets.Length;

    public void Idle() => _idleScenario.ExecuteSafe();
    public void Shake() => _activeScenario.ExecuteSafe();
    public void Fall() => _outroScenario.ExecuteSafe();
    public void Hide() => _inactiveScenario.ExecuteSafe();

    public void PutPlayersOnEntry(List<CrocPlayerView> players)
    {
        foreach (var (index, player) in players.Index())
            player.ImmediateMove(PlayersTargets[index % PlayersTargets.Length]);
    }
}
