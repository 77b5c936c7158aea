using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Levels;

/// <summary>An area is complete: the player is taken close to the island's lights at dusk, and sees them go on.</summary>
internal sealed class FirstEvening(ContentBlockBackgroundView area)
{
    /// <summary>How near one comes, and how far above the screen's middle the lights are then.</summary>
    private const float Closeness = 1.8f, Height = 60;

    private const float MoveSeconds = AreaLights.SecondsToHang, FlashSeconds = 0.35f, LightSeconds = 0.6f, LightSize = 2600, SecondsToLook = 0.6f;

    /// <summary>The time until the feast covers the lobby.</summary>
    private const float UntilFeast = 1.2f;

    private readonly SceneObject _all = area.SceneObject, _island = area.Island;

    /// <summary>Completes when the island is back in its place.</summary>
    public async Task Come(AreaGain gain, AreaLights lights)
    {
        SignalBus.Get<AreaFeastSignal>().Invoke();
        try
        {
            await Wait.Seconds(AreaFeastSignal.SecondsToMakeRoom, _all.Token);
            await Fall(gain, lights);
        }
        finally
        {
            // Sent even if the island has been removed by then.
            _ = Move.Sequence().InsertCall(UntilFeast, SignalBus.Get<AreaSeenSignal>().Invoke);
        }
    }

    private async Task Fall(AreaGain gain, AreaLights lights)
    {
        var dusk = Cover(Color.Hex("170E54").Fade(0.35f));
        _island.Add(dusk);
        gain.SceneObject.SetParent(_island, keepPlace: true);
        gain.SceneObject.SiblingIndex = _island.ChildCount - 1;
        _ = PartMotion.Of(dusk).Alpha(1, MoveSeconds).From(0);
        _ = PartMotion.Of(area.Clouds).Alpha(0, MoveSeconds);
        var place = Placing.RectOf(_all).ToLocal(lights.Middle);
        Approach(Closeness, new Vector2(0, Height) - Closeness * new Vector2(place.X, place.Y));
        await gain.Appear();
        _all.Token.ThrowIfCancellationRequested();

        // In the star's light one sees who is glad.
        _ = PartMotion.Of(dusk).Alpha(0, FlashSeconds).Completed(dusk.Destroy);
        Flash(lights);
        _island.GetAllInChildren<Breathing>().ForEach(static guest => guest.Plan(Act.Rejoice, 0));
        await Wait.Seconds(SecondsToLook, _all.Token);
        Approach(1, Vector2.Zero);
        _ = PartMotion.Of(area.Clouds).Alpha(1, MoveSeconds);
        await Wait.Seconds(MoveSeconds, _all.Token);
    }

    /// <summary>Light spreads from the star over the island.</summary>
    private void Flash(AreaLights lights)
    {
        var place = Placing.RectOf(_island).ToLocal(lights.Middle);
        var light = Pieces.Glow(LightSize).At(place.X, place.Y);
        light.Additive = true;
        _island.Add(light);
        _ = PartMotion.Of(light).Scale(1, LightSeconds).From(new Vector2(0.2f)).Ease(Ease.OutQuad);
        _ = PartMotion.Of(light).Alpha(0, LightSeconds).From(1).Ease(Ease.InQuad).Completed(light.SceneObject.Destroy);
    }

    private static SceneObject Cover(Color color) => Pieces.Group(4000, 4000).At(0, 0).Add(new Image { Tint = color }).SceneObject;

    private void Approach(float closeness, Vector2 offset)
    {
        _ = PartMotion.Of(_all).Scale(closeness, MoveSeconds).Ease(Ease.InOutSine);
        _ = PartMotion.Of(_all).Offset(offset, MoveSeconds).Ease(Ease.InOutSine);
    }
}
