using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Levels;

/// <summary>An area is complete: it grows dark over the whole lobby, the player is taken close to the island's lights, and sees them go on.</summary>
internal sealed class FirstEvening(ContentBlockBackgroundView area)
{
    /// <summary>How near one comes, and how far above the screen's middle the lights are then.</summary>
    private const float Closeness = 1.8f, Height = 60;

    private const float MoveSeconds = 0.6f, SecondsToLook = 1;

    /// <summary>It covers the lobby then, and has an evening of its own.</summary>
    private const float UntilFeast = 1.2f;

    private readonly SceneObject _all = area.SceneObject, _island = area.Island;

    /// <summary>Done when the island is back in its place. The evening stays a little longer.</summary>
    public async Task Come(AreaGain gain, AreaLights lights)
    {
        var taps = new Listeners();
        taps.Listen<TapWaitsSignal>(Haste.Begin);
        try
        {
            await Fall(gain, lights);
        }
        finally
        {
            taps.End();
            Haste.End();
        }
    }

    private async Task Fall(AreaGain gain, AreaLights lights)
    {
        var aboveButtons = _all.Add(new Canvas { OverrideSorting = true, Layer = SortingLayers.PopupsContainer, Order = -1, ReceivesInput = false });
        var (behind, over) = (Darkness(0.45f), Darkness(0.62f));
        _all.Add(behind);
        behind.SiblingIndex = 0;
        _island.Add(over);
        gain.SceneObject.SetParent(_island, keepPlace: true);
        gain.SceneObject.SiblingIndex = _island.ChildCount - 1;
        foreach (var darkness in (SceneObject[])[behind, over])
            _ = PartMotion.Of(darkness).Alpha(1, MoveSeconds).From(0);
        _ = PartMotion.Of(area.Clouds).Alpha(0, MoveSeconds);
        var place = Placing.RectOf(_all).ToLocal(lights.Middle);
        Approach(Closeness, new Vector2(0, Height) - Closeness * new Vector2(place.X, place.Y));
        await gain.Appear();

        // In the star's light one sees who is glad.
        _ = PartMotion.Of(over).Alpha(0.5f, MoveSeconds);
        _island.GetAllInChildren<Breathing>().ForEach(static guest => guest.Plan(Act.Rejoice, 0));
        await Wait.Seconds(SecondsToLook, _all.Token);
        Approach(1, Vector2.Zero);
        foreach (var darkness in (SceneObject[])[behind, over])
            _ = PartMotion.Of(darkness).Alpha(0, MoveSeconds).Delay(UntilFeast);
        _ = PartMotion.Of(area.Clouds).Alpha(1, MoveSeconds).Delay(UntilFeast);
        _ = Move.Sequence().For(_all).InsertCall(UntilFeast + MoveSeconds, () =>
        {
            behind.Destroy();
            over.Destroy();
            aboveButtons.Destroy();
        });
        await Wait.Seconds(MoveSeconds, _all.Token);
    }

    private static SceneObject Darkness(float depth) => Pieces.Group(4000, 4000).At(0, 0).Add(new Image { Tint = Color.Hex("170E54").Fade(depth) }).SceneObject;

    private void Approach(float closeness, Vector2 offset)
    {
        _ = PartMotion.Of(_all).Scale(closeness, MoveSeconds).Ease(Ease.InOutSine);
        _ = PartMotion.Of(_all).Offset(offset, MoveSeconds).Ease(Ease.InOutSine);
    }
}
