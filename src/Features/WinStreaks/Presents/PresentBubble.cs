using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Brings a streak's presents onto the board, and bursts there.</summary>
public sealed class PresentBubble : Component, IEachFrame
{
    private const float Size = 470, Picture = 116;
    private const int InOneRow = 3;

    private readonly ScenarioBase _comeAndBurst;
    private Vector3? _place;

    public PresentBubble(IReadOnlyList<PreBoosterKind> presents)
    {
        var pictures = presents.Select(static kind => Icon(GiftPictures.Of(kind), Picture).SceneObject).Chunk(InOneRow).Select(static row => Row(4, row)).ToArray();
        var (drops, end) = (Sparkles(620), Group(0, 0).At(0, 0));
        end.Add(drops);
        SceneObject bubble = Group(Size, Size, Column(0, pictures).At(0, 0), Icon("soapBubble", Size).At(0, 0)), floating = Group(Size, Size, bubble.At(0, 0));
        bubble.Add(new Floating(height: 10, seconds: 1.1f, swing: 3));
        Group(Size, Size, floating.At(0, 0), end).With(this);
        _comeAndBurst =
        [
            Meanwhile(Pop(floating)), ComeFrom(floating, y: 420, seconds: 0.6f), Pulse(floating, 1.16f, 0.15f),
            Hide(floating), Sound(SoundFxType.ExtraSlotPlacement), Haptic(), Call(drops.Play),
        ];
    }

    [Sample("presentBubble")]
    public static SceneObject Sample()
    {
        var bubble = new PresentBubble([PreBoosterKind.Lightning, PreBoosterKind.Lightning, PreBoosterKind.Hourglass, PreBoosterKind.Hourglass]);
        return Screen(DaySky(), bubble.At(0, 0));
    }

    /// <summary>Done when it has burst, or the level has been left.</summary>
    /// <param name="place">On the board.</param>
    public async Task ComeTo(Vector3 place)
    {
        var canvas = Canvas.Create(nameof(PresentBubble)).SceneObject;
        canvas.Add(SceneObject);
        _place = place;
        EachFrame();
        await _comeAndBurst.ExecuteCommandsSafe();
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

    /// <summary>The last drops still fly.</summary>
    private async Task Leave(SceneObject canvas)
    {
        await Wait.Seconds(1, Token);
        canvas.Destroy();
    }
}
