/*
 * Builds two round obstacles for a stage, one that falls and one that stays put. Their
 * constructors hang a body into the view's scene object; Initialize then names it and places it
 * from the stage data, and leaves it unplaced when the data is null. The boulder waits for the
 * attack signal, becomes dynamic and reports a hit when it touches the player.
 */
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>A boulder that hangs in the air until the attack begins. No piggy should stand below it.</summary>
public sealed class SaveThePiggyBlockerView : GameView
{
    private readonly FlatBody _body =
        new() { Kind = BodyKind.Kinematic, Layer = FlatLayers.DrawBlocker, Density = 2, Friction = 0.4f, Bounce = 0.1f };

    public SaveThePiggyBlockerView()
    {
        var root = Group(0, 0);
        root.Add(_body);
        root.With(this);
    }

    public void Initialize(BlockerData? data)
    {
        if (data == null)
        {
            Log.Warning("[SaveThePiggyBlockerView] Initialize called with null data!");
            return;
        }
        SceneObject.Name = "Blocker_" + data.Id;
        // The size is a diameter, as it also is for the picture: 1.2 gives a circle with a radius
        // of 0.6.
        _body.AddCircle(data.Size / 2);
        _body.Place = data.Position;
        SceneObject.Add(StageArt.Art(Icon("boulder", data.Size / StageArt.Scale).At(0, 0)));
        // The weight has no effect while the body is kinematic; it counts from OnAttackStart on.
        _body.GravityScale = data.Weight;
        Listen<SaveThePiggyAttackStartedSignal>(OnAttackStart);
    }

    protected override void OnWake()
    {
        SceneObject.Tag = FlatTags.Blocker;
        _body.Touched += OnTouched;
    }

    private void OnAttackStart() => _body.Kind = BodyKind.Dynamic;

    private static void OnTouched(FlatBody other)
    {
        if (other.SceneObject.Tag != FlatTags.Player)
            return;
        // The signal below goes out even if no piggy view is found among the parents, so the loss
        // does not depend on the animation.
        other.SceneObject.GetInParents<SaveThePiggyPiggyView>()?.TriggerLoseAnimation(LoseReason.BlockerHit);
        SignalBus.Get<SaveThePiggyPiggyCollisionSignal>().Invoke(LoseReason.BlockerHit);
    }
}

/// <summary>A round obstacle that never moves.</summary>
public sealed class SaveThePiggyHelperView : GameView
{
    private const float Radius = 0.6f;

    private readonly FlatBody _body = new() { Kind = BodyKind.Static, Layer = FlatLayers.DrawBlocker, Bounce = 0.3f };

    public SaveThePiggyHelperView()
    {
        var root = Group(0, 0, StageArt.Art(Icon("bumper", 2 * Radius / StageArt.Scale).At(0, 0)));
        root.Add(_body);
        root.With(this);
    }

    public void Initialize(HelperData? data)
    {
        if (data == null)
        {
            Log.Warning("[SaveThePiggyHelperView] Initialize called with null data!");
            return;
        }
        SceneObject.Name = "Helper_" + data.Id;
        _body.Place = data.Position;
    }

    protected override void OnWake()
    {
        SceneObject.Tag = FlatTags.Blocker;
        // The radius is a constant, so the shape needs nothing from Initialize.
        _body.AddCircle(Radius);
    }
}
