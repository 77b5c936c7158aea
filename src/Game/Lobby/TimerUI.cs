/*
 * A label that shows remaining time and can be switched on and off together with an optional clock
 * animation. Waking calls Initialize, where subclasses prepare what they need; Activate and
 * Deactivate change visibility and animation. SecondsToDurationTimerUI adds the formatting, and
 * its owner passes in the seconds, since nothing here counts by itself.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

/// <summary>A countdown's words, shown while it runs.</summary>
public abstract class TimerUI : Component
{
    private const string Ticking = "Clock", Resting = "Idle";

    protected readonly Text counter;
    private readonly Animator? clockAnimation;

    /// <param name="label">Shows the time. By default, a plate with a clock.</param>
    /// <param name="clockAnimation">Has the states "Clock" and "Idle".</param>
    protected TimerUI(LocalizedText? label = null, Animator? clockAnimation = null)
    {
        label ??= Counter("timer", "", 250);
        counter = label.SceneObject.Get<Text>()!;
        this.clockAnimation = clockAnimation;
        // The component joins the label's whole, not just its text, so setting Active hides or
        // shows the plate with it.
        label.Whole.With(this);
    }

    public Text Counter => counter;

    public virtual void Initialize() { }

    public virtual void Activate()
    {
        if (clockAnimation != null)
        {
            clockAnimation.Enabled = true;
            clockAnimation.Play(Ticking);
        }
        SceneObject.Active = true;
    }

    public virtual void Deactivate()
    {
        if (clockAnimation != null)
        {
            // The reverse order of Activate: the resting state is set while the animator is still
            // enabled, and only then is it switched off.
            clockAnimation.Play(Resting);
            clockAnimation.Enabled = false;
        }
        SceneObject.Active = false;
    }

    protected override void OnWake() => Initialize();
}

/// <summary>Minutes and seconds: 05:07, 125:00.</summary>
public class SecondsToDurationTimerUI(LocalizedText? label = null, Animator? clockAnimation = null) : TimerUI(label, clockAnimation)
{
    private SecondsToDigitalWatchFormatHandler? secondsToDigitalWatchFormatHandler;

    public override void Initialize()
    {
        secondsToDigitalWatchFormatHandler = new SecondsToDigitalWatchFormatHandler(counter);
        LocalizationUtil.LocalizeTextMaterialBold(counter);
    }

    /// <summary>
    /// Creates the handler if Initialize hasn't run yet, so seconds may arrive before the component
    /// wakes.
    /// </summary>
    public void UpdateRemainingSeconds(int seconds) =>
        (secondsToDigitalWatchFormatHandler ??= new SecondsToDigitalWatchFormatHandler(counter)).Update(seconds);
}
