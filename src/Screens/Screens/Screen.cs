using Nelvora.Engine.Motion;

namespace Nelvora.Game.Screens;

/// <summary>A named screen. It is loaded once, and hidden while it is closed.</summary>
public abstract partial class Screen : GameView
{
    private const float FadeSeconds = 0.2f;

    private readonly Listeners _whileOpen = new();
    protected Sequence? sequence;
    protected float fadeAnimationOpenDuration = FadeSeconds, fadeAnimationCloseDuration = FadeSeconds;
    protected ScreenArguments? _screenArguments;

    protected internal CanvasGroup canvasGroup { get; private set; } = null!;
    protected internal Canvas canvas { get; private set; } = null!;
    protected internal ScreenFunction? screenFunction { get; internal set; }

    /// <summary>The name under which the registry and the screen manager know it.</summary>
    public abstract string GetName();

    /// <summary>After loading it is invisible and can't be touched.</summary>
    public void OnLoad()
    {
        canvasGroup = SceneObject.GetOrAdd<CanvasGroup>();
        canvas = SceneObject.GetOrAdd<Canvas>();
        canvas.Enabled = false;
        canvasGroup.Alpha = 0;
        SetInteractable(false);
        AtEnd(_whileOpen.End);
    }

    protected sealed override void OnStart()
    {
        fadeAnimationOpenDuration = fadeAnimationCloseDuration = FadeSeconds;
        LateStart();
    }

    protected virtual void LateStart() { }

    /// <summary>For what is asked in <see cref="Activate"/>: heard until the screen closes.</summary>
    protected void ListenWhileOpen<TSignal>(Delegate handler, object? key = null) where TSignal : BaseSignal, new() =>
        _whileOpen.Listen<TSignal>(handler, key);

    public virtual void Activate(ScreenArguments? screenArguments)
    {
        _screenArguments = screenArguments;
        StartNewSequence();
        SetCurrencyPanelVisibility();
        canvas.Enabled = true;
        SetInteractable(true);
        canvasGroup.Alpha = 1;
    }

    protected void Close() => UIContainer.Instance?.screenManager?.CloseScreen(GetName());

    public virtual void Deactivate(CloseScreenArguments closeScreenArguments) => DeactivateSequence(closeScreenArguments);

    /// <summary>Closes the screen. Completes when it has disappeared.</summary>
    public virtual Task DeactivateAsync(CloseScreenArguments closeScreenArguments) => DeactivateSequence(closeScreenArguments).Done;

    public virtual void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        // Its entrance may still be running, and ends in full view.
        ResetScreen();
        canvasGroup.Alpha = 0;
    }

    public Sequence DeactivateSequence(CloseScreenArguments closeScreenArguments)
    {
        ResetScreen();
        return sequence!.Append(canvasGroup.FadeTo(0, fadeAnimationCloseDuration))
            .AppendCall(() => canvas.Enabled = false)
            .Delay(closeScreenArguments.delay);
    }

    public void ResetScreen()
    {
        _whileOpen.End();
        StartNewSequence();
        RollBackCurrencyPanelVisibility();
        SetInteractable(false);
    }

    /// <summary>Lets touches through to what lies behind.</summary>
    public void BlocksRaycasts() => canvasGroup.BlocksRaycasts = false;

    public void SetInteractable(bool value) => (canvasGroup.Interactable, canvasGroup.BlocksRaycasts) = (value, value);

    public void SetCanvasAlphaZero()
    {
        if (canvasGroup.Alpha == 0)
            return;
        canvasGroup.Alpha = 0;
        OnCanvasAlphaIsZero();
    }

    public void SetCanvasAlphaOne()
    {
        if (canvasGroup.Alpha == 1)
            return;
        canvasGroup.Alpha = 1;
        OnCanvasAlphaIsOne();
    }

    protected virtual void OnCanvasAlphaIsZero() { }
    protected virtual void OnCanvasAlphaIsOne() { }

    public virtual void Return(ScreenReturnArguments screenReturnArguments) { }

    /// <summary>For pages of the lobby. The source is the action that has opened the page.</summary>
    public virtual void OnPageSelected(string impressionSource) { }
    public virtual void OnPageDeselected() { }
    public virtual void OnPageMoveCompleted() { }
    public virtual void OnPageInvisible() { }

    /// <summary>A running animation jumps to its end first.</summary>
    protected void StartNewSequence()
    {
        sequence?.Complete();
        sequence = Move.Sequence().For(SceneObject);
    }
}
