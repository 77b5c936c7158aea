/*
 * Shows one power as a gauge that appears while the power is active and lingers for a second
 * afterwards. Initialize binds it to two observable values of a level: the flag switches the gauge
 * on and off, and the remaining time feeds both the bar and a second, rounded value that the timer
 * text is bound to. It can be bound again for each level, since the old subscriptions are dropped
 * first.
 */
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Shows the effect of a power item on the hole, as long as it lasts.</summary>
public sealed class HoleGamePowerItemIndicatorView : Component
{
    private const float StaysAfterEnd = 1;

    /// <summary>A second that has begun is counted whole.</summary>
    private static readonly TimeSpan Begun = TimeSpan.FromSeconds(0.99);

    private readonly TimerView timer;
    private readonly ProgressBarComponent timerProgress;
    private BindableProperty<bool>? _activationState;
    private BindableProperty<TimeSpan>? _timeLeft, _displayTimeLeft;
    /// <summary>
    /// The longest remaining time seen since the gauge was last hidden, in seconds. It is the full
    /// length of the bar.
    /// </summary>
    private float _maxTime;

    public HoleGamePowerItemIndicatorView(HoleGameItemPowerType powerType)
    {
        PowerType = powerType;
        Gauge(PowerLook.Signs[powerType], Red, out timer, out timerProgress).Off().With(this);
    }

    public HoleGameItemPowerType PowerType { get; }

    public void Initialize(BindableProperty<bool>? activationState, BindableProperty<TimeSpan>? timeLeft)
    {
        // Without a flag nothing changes, and an earlier binding stays in force.
        if (activationState == null)
            return;
        // Must come before the fields are overwritten, since they are needed to unsubscribe from
        // the previous level.
        Forget();
        _activationState = activationState;
        _timeLeft = timeLeft;
        activationState.OnValueChanged += ActivationStateChanged;
        // Removes at once a gauge left from the last level, without the second of delay. If the
        // new flag is already true, Hide returns early and leaves it alone.
        Hide(shouldIgnoreDelay: true).Forget();
        ActivationStateChanged(activationState.Value);
        // Without a time the gauge still follows the flag, but text and bar are not driven.
        if (timeLeft == null)
            return;
        _displayTimeLeft = new();
        timeLeft.OnValueChanged += OnTimeChanged;
        OnTimeChanged(timeLeft.Value);
        timer.BindTimer(_displayTimeLeft);
    }

    public void Show() => SceneObject.Active = true;

    /// <summary>Hides the indicator after a moment, unless the effect has started again by then.</summary>
    public async Task Hide(bool shouldIgnoreDelay)
    {
        if (!shouldIgnoreDelay)
            await Wait.Seconds(StaysAfterEnd, Token);
        // Checked after the wait, because in that second the effect may have started again or the
        // object may have been destroyed.
        if (IsDestroyed || _activationState?.Value == true)
            return;
        SceneObject.Active = false;
        _maxTime = 0;
    }

    protected override void OnDestroy() => Forget();

    private void ActivationStateChanged(bool value)
    {
        if (value)
            Show();
        else
            Hide(shouldIgnoreDelay: false).Forget();
    }

    private void OnTimeChanged(TimeSpan time)
    {
        // The words change once a second, the bar with every frame.
        var shown = TimeSpan.FromSeconds(Math.Floor((time + Begun).TotalSeconds));
        // With 4.2 seconds left, 5.19 is rounded down to 5; at exactly 4 it is 4.99 and shows 4.
        // Writing only changed values keeps the text from being set on each update.
        if (_displayTimeLeft!.Value != shown)
            _displayTimeLeft.Value = shown;
        var seconds = (float)time.TotalSeconds;
        // If 10 seconds were the most so far, 5 fill half the bar. An extension to 15 raises the
        // maximum, and the bar is full again.
        _maxTime = MathF.Max(_maxTime, seconds);
        timerProgress.SetProgress(seconds, 0, _maxTime);
    }

    /// <summary>
    /// Detaches from the level's values, which would otherwise go on calling this indicator. Before
    /// the first binding both are null and are skipped.
    /// </summary>
    private void Forget()
    {
        timer.UnBindTimer();
        _activationState?.OnValueChanged -= ActivationStateChanged;
        _timeLeft?.OnValueChanged -= OnTimeChanged;
    }
}
