using Modules.Gift.Scripts;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Brings a streak's presents onto the board, and bursts there. Its words stay long enough to be read.</summary>
public sealed class PresentBubble : Component, IEachFrame
{
    private const float Size = 470, PictureSize = 116, BurstSeconds = 0.12f, SecondsToSee = 0.25f, SecondsToRead = 1;

    private readonly ScenarioBase _come, _burst, _goOn;
    private readonly SceneObject _words = Label("Swallow these presents!", Number.At(76), 900).At(0, Size / 2 + 24).SceneObject;
    private Vector3? _place;

    public PresentBubble(IReadOnlyList<PreBoosterKind> presents)
    {
        var pictures = presents.Select(static kind => Icon(GiftPictures.Of(kind), PictureSize).SceneObject)
            // Four stand in pairs, not as three and a lonely one.
            .Chunk(presents.Count == 4 ? 2 : 3)
            .Select(static row => Row(4, row))
            .ToArray();
        // Golden things are seen through clear soap as badly as on a golden ground.
        SceneObject things = Group(Size, Size, Icon("soapBubbleMist", Size).At(0, 0), Column(0, pictures).At(0, 0)),
            skin = Icon("soapBubble", Size).At(0, 0).SceneObject;
        SceneObject bubble = Group(Size, Size, things, skin), floating = Group(Size, Size, bubble.At(0, 0)), end = Group(0, 0).At(0, 0);
        var drops = end.Add(Drops());
        bubble.Add(new Floating(height: 10, seconds: 1.1f, swing: 3));
        Group(Size, Size, floating.At(0, 0), end, _words).With(this);
        _come = [Meanwhile(Pop(_words, 0.25f)), Pop(floating, 0.2f), Pause(0.2f), Pulse(floating, 1.16f, 0.15f)];
        _goOn = [Fade(_words, 0, 0.2f)];
        _burst =
        [
            Hide(things), Sound(SoundFxType.ExtraSlotPlacement), Haptic(), Call(drops.Play),
            Call(() => { _ = PartMotion.Of(skin).Scale(1.35f, BurstSeconds).Ease(Ease.OutQuad); }), Meanwhile(Fade(skin, 0, BurstSeconds)),
        ];
    }

    private static bool IsTouched => GameHost.Current.Part<TouchInput>().IsTouched;

    [Sample("presentBubble")]
    public static SceneObject Sample()
    {
        var bubble = new PresentBubble([PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass]);
        return Screen(DaySky(), bubble.At(0, 0));
    }

    /// <summary>
    /// Completes when the bubble has burst or the player has left the level. If the player touches the board to
    /// play, it bursts as soon as it has been seen.
    /// </summary>
    /// <param name="place">The place on the board.</param>
    public async Task ComeTo(Vector3 place)
    {
        var canvas = Canvas.Create(nameof(PresentBubble)).SceneObject;
        canvas.Add(SceneObject);
        _place = place;
        EachFrame();
        var arrival = _come.ExecuteCommandsSafe();
        await Wait.Seconds(SecondsToSee);
        await Wait.Until(() => arrival.IsCompleted || IsTouched);
        await _burst.ExecuteCommandsSafe();
        Leave(canvas).Forget();
    }

    /// <summary>It stays over its place while the camera still moves.</summary>
    public void EachFrame()
    {
        if (_place is not { } place)
            return;
        var camera = GameHost.Current.Part<BoardRenderer>().Camera;
        Transform.Position = GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(camera.ToScreen(place)) with { Z = Transform.Position.Z };
    }

    public void Leave() => SceneObject.Parent?.Destroy();

    private static ParticleSystem Drops() => new(new ParticleSettings
    {
        Sprites = [Picture("soapBubble")],
        Burst = 14,
        Duration = 0.1f,
        Life = (0.3f, 0.6f),
        Speed = (500, 1100),
        Drag = 0.05f,
        Size = (22, 52),
        Gravity = new Vector2(0, -700),
        Area = new Vector2(Size * 0.6f),
    })
    { PlaysAtOnce = false };

    /// <summary>The last drops still fly.</summary>
    private async Task Leave(SceneObject canvas)
    {
        await Wait.Seconds(SecondsToRead, Token);
        await _goOn.ExecuteCommandsSafe();
        canvas.Destroy();
    }
}
