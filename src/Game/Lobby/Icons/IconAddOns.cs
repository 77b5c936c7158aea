using Nelvora.Core.Signals;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Lobby.Icons;

public sealed class GenericBadgeIndicatorView(SceneObject? exclamationMark) : Component, IIconViewComponent
{
    private BindableProperty<bool>? _isShown;
    private IGenericBadgeIndicatorData? _data;
    private string _id = "";

    public void Initialize(IIconData data)
    {
        if (exclamationMark == null)
            return;
        Unbind();
        if (data is not IGenericBadgeIndicatorData { BadgeIndicatorEnabled: { } isShown } badge)
        {
            exclamationMark.Active = false;
            return;
        }
        (_id, _isShown, _data) = (data.Id, isShown, badge);
        isShown.ValueChanged += Apply;
        Apply(isShown.Value);
    }

    protected override void OnDestroy() => Unbind();

    private void Apply(bool isShown)
    {
        SignalBus.Get<IconUpdateExclamationMarkSignal>().Invoke(_id, isShown);
        Pieces.Calm(exclamationMark!, isNews: !_data!.IsPrizeWaiting).Active = isShown;
    }

    private void Unbind()
    {
        if (_isShown != null)
            _isShown.ValueChanged -= Apply;
        _isShown = null;
    }
}

/// <summary>The time that is left, on a part of its own which a feature without an end doesn't show.</summary>
public sealed class IconTimerView(TimerView timer, SceneObject plate) : Component, IIconViewComponent
{
    public void Initialize(IIconData data)
    {
        if (data is not ITimeData { TimeLeft: { } timeLeft })
            return;
        plate.Active = timeLeft.Value != TimeSpan.MaxValue;
        if (plate.Active)
            timer.BindTimer(timeLeft);
    }

    protected override void OnDestroy() => timer.UnBindTimer();
}

/// <summary>How far the player is, on a part of its own which a feature without a goal doesn't show.</summary>
public sealed class GenericProgressView(ProgressBarComponent? progressText, SceneObject? plate = null) : Component, IIconViewComponent
{
    private IGenericProgressData? _data;

    public void Initialize(IIconData data)
    {
        if (progressText == null)
            return;
        Unbind();
        plate?.Active = data is IGenericProgressData;
        if (data is not IGenericProgressData progress)
            return;
        _data = progress;
        progress.Progress.ValueChanged += Apply;
        progress.TargetProgress.ValueChanged += Apply;
        Apply(0);
    }

    protected override void OnDestroy() => Unbind();

    private void Apply(int changed) => progressText!.SetProgress(_data!.Progress.Value, 0, _data.TargetProgress.Value);

    private void Unbind()
    {
        if (_data == null)
            return;
        _data.Progress.ValueChanged -= Apply;
        _data.TargetProgress.ValueChanged -= Apply;
        _data = null;
    }
}
