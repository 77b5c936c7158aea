/*
 * Builds two popups that announce a newer version, a required one without a close button and an
 * optional one with it, both switched off at first. The required one gives its caller nothing to
 * wait for, and nothing here hides it again. The optional one returns a task that
 * OnSoftUpdatePopupClose completes through the shared _popupTaskCompletionSource. Both update
 * buttons send their statistic and then open the shop.
 */
using Modules.Core.Scripts.Stats;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Popups.Updates;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Shows at the start that there is a newer version. The player can postpone some updates, but not all.</summary>
public sealed class UpdateManager : Component
{
    private const float PopSeconds = 0.38f, SmallScale = 0.7f, HalfSeen = 0.5f;

    /// <summary>
    /// A popup fills the screen with its shade and is switched on and off. The panel is kept apart
    /// so that only the notice grows, not the shade.
    /// </summary>
    private readonly SceneObject _forceUpdatePopup, _forceUpdatePanel, _softUpdatePopup;
    private TaskCompletionSource<bool>? _popupTaskCompletionSource;

    [Template("UpdateManager")]
    public UpdateManager()
    {
        _forceUpdatePanel = Notice("UPDATE_AVAILABLE_HEADER_TEXT", close: null, [Waving("frog", x: -110), Beside("rocket")],
            Label("UPDATE_REQUIRED_TEXT", LargeInk, NoticeWords, lines: 4).Top(NoticeTop),
            Button("UPDATE_BUTTON", OnForceUpdateClicked).Bottom(NoticeButton)).At(0, 0);
        // DisplayForceUpdatePopup fades the panel through this group and relies on finding it.
        _forceUpdatePanel.With(new CanvasGroup());
        var both = Screen(
            _forceUpdatePopup = Group(0, 0, Shade(), _forceUpdatePanel).Fill().Off(),
            _softUpdatePopup = Group(0, 0,
                Shade(),
                Notice("UPDATE_AVAILABLE_HEADER_TEXT", OnSoftUpdatePopupClose, [Waving("frog", x: -110), Beside("rocket")],
                    Label("UPDATE_AVAILABLE_TEXT", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                    Button("UPDATE_BUTTON", OnSoftUpdateConfirm).Bottom(NoticeButton)).At(0, 0)).Fill().Off())
            .With(this);
        var canvas = both.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        // The loading panel has order 200 on the same layer, so 310 keeps the notices above it.
        canvas.Order = 310;
    }

    private static AppCycleAnalyticsService Analytics => NelvoApplication.RootContainer.Resolve<AppCycleAnalyticsService>();

    /// <summary>A popup that can't be closed, because this version is too old.</summary>
    public void DisplayForceUpdatePopup()
    {
        _forceUpdatePopup.Active = true;
        var (place, look) = (Placing.RectOf(_forceUpdatePanel), _forceUpdatePanel.Get<CanvasGroup>()!);
        look.Alpha = HalfSeen;
        look.FadeTo(1, PopSeconds).Ease(Ease.OutBack);
        Move.Value(SmallScale, 1, PopSeconds, scale => place.MotionScale = new(scale, scale)).Ease(Ease.OutBack).For(_forceUpdatePanel);
        Analytics.SendForceUpdateDisplayedStat();
    }

    /// <summary>Completes when the player has closed the popup. A player who goes to the shop finds it still open afterwards.</summary>
    public Task<bool> DisplaySoftUpdatePopup()
    {
        _softUpdatePopup.Active = true;
        Analytics.SendSoftUpdateDisplayedStat();
        // A second call before the close gets the same task, so one close releases all who wait.
        return (_popupTaskCompletionSource ??= new()).Task;
    }

    public void OnForceUpdateClicked()
    {
        Analytics.SendForceUpdateClickedStat();
        OpenShop();
    }

    public void OnSoftUpdateConfirm()
    {
        Analytics.SendSoftUpdateClickedStat();
        OpenShop();
    }

    public void OnSoftUpdatePopupClose()
    {
        Analytics.SendSoftUpdateClosedStat();
        _softUpdatePopup.Active = false;
        var waiting = _popupTaskCompletionSource;
        // The field is emptied first because SetResult can run the waiting code at once. If that
        // code shows the popup again, it must get a new task, not the completed one.
        _popupTaskCompletionSource = null;
        waiting?.SetResult(true);
    }

    private static void OpenShop() => NelvoApplication.RootContainer.Create<UpdateCommand>().Execute();

    [Sample]
    public static SceneObject ForceUpdate()
    {
        // The popup is switched on directly, since DisplayForceUpdatePopup would also animate it
        // and send a statistic.
        var manager = new UpdateManager();
        manager._forceUpdatePopup.Active = true;
        return manager.SceneObject;
    }
}
