/*
 * Shows a countdown and a bar while the extra growth is active. Construct registers the view with
 * its controller, Initialize gives it the two observed values, and changes of the activation state
 * then call Show or Hide. While it is shown, EachStep moves the bar by the time left and the
 * duration.
 */
using Modules.HoleGame.Runtime.Controllers;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>How long the hole still grows faster.</summary>
public sealed class HoleGameExtraXPPreBoosterView : Component, IEachStep
{
    private readonly TimerView timer;
    private readonly CommonProgressBar timerSlider;
    private BindableProperty<bool>? _activationState;
    private BindableProperty<TimeSpan>? _timeLeft;
    private double _duration;
    private bool _isActive;

    public HoleGameExtraXPPreBoosterView() =>
        Group(230, 100,
            timerSlider = ProgressBar(200, 40, Violet).Right(0),
            Icon("xpExtra", 96).Left(0),
            timer = Timer(170, TimeFormatterKind.CountdownFormatter).Right(20))
            .With(this);

    /// <summary>
    /// Without a controller the view is simply not registered.
    /// </summary>
    [Inject]
    public void Construct(IHoleGameExtraXpPreBoosterController? controller) => controller?.RegisterView(this);

    public void Initialize(BindableProperty<bool> activationState, BindableProperty<TimeSpan> timeLeft)
    {
        // A second Initialize would otherwise leave the old state able to show and hide the view.
        _activationState?.OnValueChanged -= ActivationStateChanged;
        (_isActive, _activationState, _timeLeft) = (false, activationState, timeLeft);
        activationState.OnValueChanged += ActivationStateChanged;
        // Hidden until the state changes; a value that is already true is not read here.
        SceneObject.Active = false;
    }

    /// <summary>
    /// In seconds, and needed before the view is shown, since EachStep divides by it: 15 seconds
    /// left of 60 fill the bar to 0.25.
    /// </summary>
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
        (_isActive, SceneObject.Active) = (true, true);
        timer.BindTimer(_timeLeft);
    }

    public void Hide()
    {
        (_isActive, SceneObject.Active) = (false, false);
        timer.UnBindTimer();
    }

    public void EachStep()
    {
        if (_isActive && _timeLeft != null)
            timerSlider.SetRatio((float)(_timeLeft.Value.TotalSeconds / _duration));
    }

    /// <summary>
    /// The state can outlive the view, and would go on calling a destroyed one.
    /// </summary>
    protected override void OnDestroy() => _activationState?.OnValueChanged -= ActivationStateChanged;
}
