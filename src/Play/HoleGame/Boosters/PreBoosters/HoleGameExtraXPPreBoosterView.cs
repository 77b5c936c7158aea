/*
 * Shows the time left of the faster growth as whole seconds and as a bar. Initialize attaches it
 * to two properties that belong to the caller: the activation state shows or hides it, and
 * EachStep reads the time while it is shown. SetDuration gives the time at which the bar is full.
 */
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Shows how long the hole still grows faster.</summary>
public sealed class HoleGameExtraXPPreBoosterView : Component, IEachStep
{
    private readonly TimerView timer;
    private readonly ProgressBarComponent timerSlider;
    private readonly BindableProperty<TimeSpan> _shownTime = new();
    private BindableProperty<bool>? _activationState;
    private BindableProperty<TimeSpan>? _timeLeft;
    private double _duration;
    private bool _isActive;

    public HoleGameExtraXPPreBoosterView()
    {
        var sparks = Twinkles(220, 220).At(0, 0);
        sparks.Transform.LocalScale = new System.Numerics.Vector3(0.5f);
        Gauge("xpExtra", Green, out timer, out timerSlider).Add(sparks)
            .With(new TimerPausableEffect { _particleSystems = [sparks.Get<ParticleSystem>()!] }).With(this);
    }

    public void Initialize(BindableProperty<bool> activationState, BindableProperty<TimeSpan> timeLeft)
    {
        // A view can be attached again; without this, one change of an earlier state would still
        // reach it.
        _activationState?.OnValueChanged -= ActivationStateChanged;
        _isActive = false;
        _activationState = activationState;
        _timeLeft = timeLeft;
        activationState.OnValueChanged += ActivationStateChanged;
        // The view stays hidden until the state changes next, as its present value isn't read
        // here.
        SceneObject.Active = false;
    }

    public void SetDuration(double duration) => _duration = duration;

    public void ActivationStateChanged(bool value)
    {
        if (value)
            Show();
        else
            Hide();
    }

    public void Show()
    {
        _isActive = true;
        SceneObject.Active = true;
        timer.BindTimer(_shownTime);
    }

    public void Hide()
    {
        _isActive = false;
        SceneObject.Active = false;
        timer.UnBindTimer();
    }

    public void EachStep()
    {
        if (!_isActive || _timeLeft == null)
            return;
        // The words change once a second, the bar all the time.
        if (TimeSpan.FromSeconds(Math.Ceiling(_timeLeft.Value.TotalSeconds)) is var whole && whole != _shownTime.Value)
            _shownTime.Value = whole;
        // With 7.2 of 30 seconds left, the bar gets 7.2 between 0 and 30, while the timer already
        // shows 8.
        timerSlider.SetProgress((float)_timeLeft.Value.TotalSeconds, 0, (float)_duration);
    }

    /// <summary>
    /// The state can outlive this view and would otherwise go on calling a destroyed one.
    /// </summary>
    protected override void OnDestroy() => _activationState?.OnValueChanged -= ActivationStateChanged;
}
