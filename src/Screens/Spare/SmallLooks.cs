using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Screens.Moving;

/// <summary>Shrinks an element on screens that are narrower than the design; never enlarges it.</summary>
public sealed class UiElementScaleManager(float width = CanvasRenderer.DesignWidth) : Component
{
    protected override void OnStart()
    {
        if (SceneObject.GetInParents<Canvas>() is { } canvas)
            Transform.LocalScale = new Vector3(MathF.Min(((RectTransform)canvas.Root.Transform).Size.X / width, 1));
    }
}

/// <summary>What of a colour is left to chance.</summary>
public enum Channel { Red, Green, Blue, Alpha, All }

/// <summary>Gives a picture another colour each time it is made.</summary>
public sealed class RandomizeImageColor(Image? image, Channel randomizeChannel) : Component
{
    protected override void OnStart()
    {
        if (image == null)
            return;
        var tint = image.Tint;
        image.Tint = randomizeChannel switch
        {
            Channel.Red => tint with { R = Any() },
            Channel.Green => tint with { G = Any() },
            Channel.Blue => tint with { B = Any() },
            Channel.Alpha => tint with { A = Any() },
            Channel.All => new Color(Any(), Any(), Any(), Any()),
        };
    }

    private static float Any() => Random.Shared.NextSingle();
}

/// <summary>Picks by chance what an animation goes on with, when it comes to a state.</summary>
public sealed class RandomAnimatorStateTransitioner(Animator animator, string state, string _animatorParameterName, int _maxTransitions) : Component
{
    protected override void OnWake() => animator.Entered += entered =>
    {
        if (entered == state)
            animator.Set(_animatorParameterName, Random.Shared.Next(_maxTransitions));
    };
}

/// <summary>Marks an effect that will destroy itself.</summary>
public sealed class PEDestoryTimed : Component;

/// <summary>Pictures that may be visible.</summary>
public sealed class SetVisibileBehaviour : Component
{
    public List<Sprite> Sprites { get; } = [];
}
