using Nelvora.Engine.Inputs;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop.Effects;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Effects that are kept ready, things that turn, and a hand that shows where somebody touches: a tap sets off two of them.</summary>
internal sealed class EffectsPage : Component, IAfterFrame
{
    private readonly ParticlesManager _particles = new();
    private readonly HandCursorView _hand = new();
    private readonly SceneObject _star;

    private EffectsPage()
    {
        SceneObject wheel, sign;
        Screen(
            DaySky(),
            Ribbon("Tap anywhere", 760, Pink).Top(60),
            _star = Icon("star", 200).Top(300, 360),
            wheel = Icon("wheel", 330).At(-260, 120),
            sign = Group(0, 0, Icon("bell", 260).At(0, 150).Turn(180)).At(260, 260),
            _particles, _hand)
            .With(this);
        wheel.Add(new AngularInertia { angularSpeed = 90 });
        var push = wheel.Add(new AngularTorqueGenerator { TorqueToAdd = 9000 });
        SceneObject.Add(Button("Push", push.AddTorque, Orange, 300, 120).SceneObject.At(-260, -160));
        // It hangs below its nail, and has been pushed.
        sign.Turn(205);
        sign.Add(new AngularInertia { angularSpeed = 0 });
        sign.Add(new AngularOscilator { oscillatingAngle = 180, forceCoefficient = -9 });
    }

    [Sample("effects")]
    public static SceneObject Create() => new EffectsPage().Whole;

    /// <summary>Once the hand is there.</summary>
    public void AfterFrame()
    {
        if (GameHost.Current.Part<TouchInput>().Touches is not [{ Phase: TouchPhase.Began }, ..])
            return;
        _particles.CreateMergeAnimation(_hand.Place);
        _particles.CreateGoldenTileCollectGoldennessAnimation(_hand.Place, _star.Transform.Position, callback: null);
    }
}
