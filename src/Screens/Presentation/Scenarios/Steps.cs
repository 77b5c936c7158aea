using Common.ScenarioEditor;
using Common.ScenarioEditor.ScenarioActions;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>The steps of a script as one writes it in a view. Each waits for the one before it.</summary>
public static class Steps
{
    /// <summary>The time until a part that is to <see cref="Land"/> touches the ground.</summary>
    public const float FallSeconds = 0.28f;

    public static BaseCommand Show(params ReadOnlySpan<SceneObject> parts) => SetActive(parts, true);
    public static BaseCommand Hide(params ReadOnlySpan<SceneObject> parts) => SetActive(parts, false);

    /// <summary>Shows a part and hides its neighbours.</summary>
    public static BaseCommand Only(SceneObject part) => Call(() =>
    {
        foreach (var neighbour in part.Parent ?? throw new InvalidOperationException($"{part} has no neighbours to hide"))
            neighbour.Active = neighbour == part;
    });

    /// <summary>Shows a part that grows out of nothing at its place. A window has a way of its own.</summary>
    public static BaseCommand Pop(SceneObject part, float seconds = 0.35f) => Moving(part, () =>
    {
        var motion = PartMotion.Of(part);
        motion.Offset(Vector2.Zero, 0).Complete();
        if (part.Get<OneWindowAtATime>() is { } window)
            return window.Come(seconds);
        motion.Alpha(1, 0).Complete();
        return motion.Scale(1, seconds).From(Vector2.Zero).Ease(Ease.OutBack);
    });

    /// <summary>Something heavy falls onto its place; <see cref="FallSeconds"/> later it is there, and swings until it stands.</summary>
    public static BaseCommand Land(SceneObject part) => Moving(part, () => PartMotion.Of(part).Land(FallSeconds));

    /// <summary>Grows for a moment, to draw the eye.</summary>
    public static BaseCommand Pulse(SceneObject part, float scale = 1.25f, float seconds = 0.25f) => Moving(part, () =>
        PartMotion.Of(part).Scale(1, seconds).From(new Vector2(scale)).Ease(Ease.OutQuad));

    /// <summary>Fades a part to an opacity from 0 to 1. Unless a start is given, a part that isn't to become less visible starts at 0.</summary>
    public static BaseCommand Fade(SceneObject part, float to, float seconds = 0.25f, float? from = null) => Moving(part, () =>
    {
        var now = part.Active ? Placing.RectOf(part).MotionAlpha : 0;
        return PartMotion.Of(part).Alpha(to, seconds).From(from ?? (to <= now && to > 0 ? 0 : now)).Ease(Ease.Linear);
    });

    /// <summary>A page of its own comes out of what the player has just tapped, or out of the lobby's hole.</summary>
    public static BaseCommand Arrive(SceneObject page) => Moving(page, () => PartMotion.Of(page).Arrive(0.35f));

    /// <summary>
    /// A page comes out of a hole in the world, or out of the lobby's, until it covers the screen. So two pictures never show through each other.
    /// </summary>
    public static BaseCommand Emerge(SceneObject page, Func<(Vector3 Middle, float Flatness)>? hole = null, float seconds = 0.4f) =>
        Moving(page, () => PartMotion.Of(page).Emerge(hole?.Invoke(), seconds));

    /// <summary>Opens a great moment: the place comes out of the lobby's hole, the title comes down, and the hero grows into the middle.</summary>
    /// <param name="place">The background.</param>
    /// <param name="title">The title on its ribbon.</param>
    /// <param name="hero">The main picture.</param>
    public static BaseCommand[] Unveil(SceneObject place, SceneObject title, SceneObject hero) =>
        [Meanwhile(Uncover(place)), Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)), Pop(hero, 0.5f)];

    /// <summary>The same for a hero who arrives without this script.</summary>
    public static BaseCommand[] Unveil(SceneObject place, SceneObject title) => [Meanwhile(Uncover(place)), ComeFrom(title, y: 500, seconds: 0.4f)];

    private static BaseCommand Uncover(SceneObject place) => Moving(place, () =>
    {
        PartMotion.Of(place).Alpha(1, 0).Complete();
        return PartMotion.Of(place.Parent!).Emerge(hole: null, 0.35f);
    });

    /// <summary>Back to where it came from.</summary>
    public static BaseCommand Sink(SceneObject page) => Moving(page, () => PartMotion.Of(page).Sink(0.28f));

    /// <summary>Moves the part to a distance from its place; without a distance, back to it.</summary>
    public static BaseCommand Shift(SceneObject part, float x = 0, float y = 0, float seconds = 0.35f) => Moving(part, () =>
        PartMotion.Of(part).Offset(new Vector2(x, y), seconds).Ease(Ease.InOutCubic));

    /// <summary>Moves the part from a distance to its place.</summary>
    public static BaseCommand ComeFrom(SceneObject part, float x = 0, float y = 0, float seconds = 0.35f) => Moving(part, () =>
        PartMotion.Of(part).Offset(Vector2.Zero, seconds).From(new Vector2(x, y)).Ease(Ease.OutCubic));

    /// <summary>
    /// Moves a part from the place and size of another one to its own, and hides the other one, so that the player sees one thing moving.
    /// </summary>
    public static BaseCommand TakePlaceOf(SceneObject part, SceneObject other, float seconds = 0.5f, float leap = 0) =>
        Moving(part, () => PartMotion.Of(part).TakePlaceOf(other, seconds, leap));

    /// <summary>Grows out of another part, which stays, to its own place and size.</summary>
    public static BaseCommand SpreadFrom(SceneObject part, SceneObject source, float seconds, Ease ease, float fromScale = 0) => Moving(part, () =>
        PartMotion.Of(part).SpreadFrom(source, seconds, fromScale).Ease(ease));

    /// <summary>Turns the part by degrees to the left, at an even speed.</summary>
    public static BaseCommand Turn(SceneObject part, float degrees, float seconds = 0.35f) => Moving(part, () =>
        PartMotion.Of(part).Angle(degrees, seconds).Ease(Ease.Linear));

    /// <summary>Moves the part to and fro: "not now".</summary>
    public static BaseCommand Wiggle(SceneObject part, float degrees, float seconds = 0.34f) => Moving(part, () =>
        PartMotion.Of(part).Wiggle(degrees, seconds).Ease(Ease.Linear));

    public static BaseCommand Pause(float seconds) => new DelayCommand { _secondsToWait = seconds };

    /// <summary>Time to look at something. A touch ends it.</summary>
    public static BaseCommand Admire(float seconds) => Call(async () =>
    {
        var (pointer, touch) = (Engine.Hosting.GameHost.Current.Part<Pointer>(), new TaskCompletionSource());
        pointer.TouchedDown += OnTouched;
        try
        {
            await Task.WhenAny(touch.Task, Engine.Hosting.Wait.Seconds(seconds));
        }
        finally
        {
            pointer.TouchedDown -= OnTouched;
        }

        void OnTouched(PointerEvent _) => touch.TrySetResult();
    });

    public static BaseCommand Sound(SoundFxType effect) => new PlaySoundCommand { _soundFxType = effect };
    public static BaseCommand Haptic(HapticFeedbackType kind = HapticFeedbackType.Light) => new HapticFeedbackCommand { _hapticFeedbackType = kind };

    public static BaseCommand Call(Action method) => new CallStep(() =>
    {
        method();
        return Task.CompletedTask;
    });

    /// <summary>The next step waits until the method is done.</summary>
    public static BaseCommand Call(Func<Task> method) => new CallStep(method);

    public static BaseCommand Play(ScenarioBase script) => Awaited(new PlayAnotherScenario { _commandContainer = { value = (Scenario)script } });
    public static BaseCommand Play(Animator animator, string clip) =>
        Awaited(new PlayAnimator { _animator = { value = animator }, _animationName = clip });
    public static BaseCommand Play(ParticleSystem particles) => Awaited(new EmitParticlesCommand { _particleSystem = { value = particles } });

    /// <summary>Starts a step and goes on at once.</summary>
    public static BaseCommand Meanwhile(BaseCommand step)
    {
        step.WaitForComplete = false;
        return step;
    }

    /// <summary>A script that plays again and again while its view is seen.</summary>
    public static ScenarioBase Loop(params ReadOnlySpan<BaseCommand> steps)
    {
        var script = Scenario.Of(steps);
        script.loopScenario = true;
        script.stopOnDisable = true;
        return script;
    }

    private static BaseCommand SetActive(ReadOnlySpan<SceneObject> parts, bool isActive)
    {
        if (parts.Length == 1)
            return Awaited(new SetSceneObjectActiveCommand { _proxyObjectSaver = { value = parts[0] }, _isActive = isActive });
        var all = parts.ToArray();
        return Call(() => Array.ForEach(all, part => part.Active = isActive));
    }

    private static BaseCommand Moving(SceneObject part, Func<Movement> start) => new CallStep(async () =>
    {
        if (part.IsDestroyed)
            return;
        var motion = start();
        await motion;
        // Cut short because its view goes or another motion begins: the next step must not run in the middle of that.
        if (!motion.IsComplete || !part.ActiveInHierarchy)
            await Engine.Hosting.Wait.NextFrame();
    });

    private static BaseCommand Awaited(BaseCommand step)
    {
        step.WaitForComplete = true;
        return step;
    }

    private sealed class CallStep : BaseCommand
    {
        private readonly Func<Task> _work;

        public CallStep(Func<Task> work)
        {
            _work = work;
            WaitForComplete = true;
        }

        public override Task Execute() => _work();
    }
}
