/*
 * Connects the parts of a lobby icon to live values of its feature: a badge, a countdown and a
 * progress bar. Each part gets the icon's data through Initialize and looks there for the
 * interface it understands. The badge and the progress bar first drop their earlier binding,
 * because an icon can be initialized again with other data, whose predecessor must no longer drive
 * it. OnDestroy ends the binding.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Tells the player, and others, whether the feature has something new.</summary>
public sealed class GenericBadgeIndicatorView(SceneObject? exclamationMark = null) : Component, IIconViewComponent
{
    private BindableProperty<bool>? _isShown;
    private string _id = "";

    public void Initialize(IIconData data)
    {
        Unbind();
        // Data without a badge property leaves the mark hidden and sends no signal.
        exclamationMark?.Active = false;
        if (data is not IGenericBadgeIndicatorData { BadgeIndicatorEnabled: { } isShown })
            return;
        _id = data.Id;
        _isShown = isShown;
        isShown.ValueChanged += ShowExclamationMark;
        // Applies the value that is already there instead of waiting for a change, so the signal
        // goes out at each binding too.
        ShowExclamationMark(isShown.Value);
    }

    protected override void OnDestroy() => Unbind();

    private void ShowExclamationMark(bool isShown)
    {
        exclamationMark?.Active = isShown;
        // Goes out even if there is no mark to switch, so that others still learn of the news.
        SignalBus.Get<IconUpdateExclamationMarkSignal>().Invoke(_id, isShown);
    }

    private void Unbind()
    {
        if (_isShown != null)
            _isShown.ValueChanged -= ShowExclamationMark;
        _isShown = null;
    }
}

/// <summary>Counts the time that is left.</summary>
public sealed class IconTimerView(TimerView timer) : Component, IIconViewComponent
{
    public void Initialize(IIconData data) => timer.BindTimer((data as ITimeData)?.TimeLeft);
    protected override void OnDestroy() => timer.UnBindTimer();
}

/// <summary>How far the player is.</summary>
public sealed class GenericProgressView(ProgressBarComponent? progressText) : Component, IIconViewComponent
{
    private IGenericProgressData? _data;

    public void Initialize(IIconData data)
    {
        if (progressText == null)
            return;
        Unbind();
        if (data is not IGenericProgressData progress)
            return;
        _data = progress;
        progress.Progress.ValueChanged += Apply;
        progress.TargetProgress.ValueChanged += Apply;
        Apply(0);
    }

    protected override void OnDestroy() => Unbind();

    /// <summary>
    /// Ignores its argument, since either property may have changed, and reads both anew. It needs
    /// _data, so Initialize sets that before it subscribes.
    /// </summary>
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
