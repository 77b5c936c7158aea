using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.OnlineOnlyMode;

/// <summary>Stands in the way of the start while something can't be loaded, and lets the player try again.</summary>
public sealed class ConnectionManager : Component
{
    private const float TurnSeconds = 3;

    private readonly SceneObject noInternetPopup, popupContainer, failureContainer, loadingImage;
    private TaskCompletionSource<bool>? _playerClickedButton, _doesPlayerHasInternet;
    private Movement? _turning;

    public ConnectionManager()
    {
        noInternetPopup = Screen(
            Shade(),
            loadingImage = Icon("wheel", 200).At(0, 0).SceneObject.Off(),
            popupContainer = Question(
                "No connection", "Please check your connection and try again.", Searching("penguin", x: -110), Beside("cloudOff")),
            failureContainer = Question("Oops!", "Something went wrong. Please try again.", Puzzled("koala"))).Off();
        noInternetPopup.With(this);
        var canvas = noInternetPopup.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 300;
    }

    /// <summary>Completes when the player wants to try again, or without a button when the connection is back.</summary>
    public Task DisplayNoInternetPopup(bool allowManualRetry)
    {
        Show(popupContainer);
        return allowManualRetry ? (_playerClickedButton ??= new()).Task : (_doesPlayerHasInternet ??= new()).Task;
    }

    /// <summary>For failures that have nothing to do with the connection. Completes when the player wants to try again.</summary>
    public Task DisplayFailurePopup()
    {
        Show(failureContainer);
        return (_playerClickedButton ??= new()).Task;
    }

    public void OnRetryButtonDown()
    {
        popupContainer.Active = failureContainer.Active = false;
        ActivateLoadingBar();
        if (_playerClickedButton is not { } waiting)
        {
            (_doesPlayerHasInternet ??= new()).TrySetResult(true);
            return;
        }
        _playerClickedButton = null;
        waiting.SetResult(true);
    }

    public void ActivateLoadingBar()
    {
        loadingImage.Active = true;
        var place = Placing.RectOf(loadingImage);
        _turning?.Kill();
        _turning = Move.Value(0, -360, TurnSeconds, angle => place.MotionAngle = angle).Ease(Ease.Linear).Loop(-1).For(loadingImage);
    }

    /// <summary>While the popup still waits for the player's answer it stays open, even if another step has just succeeded.</summary>
    public void DeactivatePopupAndLoadingBar()
    {
        if (_playerClickedButton != null)
            return;
        StopLoadingBar();
        noInternetPopup.Active = false;
    }

    [Sample]
    public static SceneObject FailedStart()
    {
        var manager = new ConnectionManager();
        manager.Show(manager.failureContainer);
        return manager.SceneObject;
    }

    private SceneObject Question(string title, string text, params ReadOnlySpan<SceneObject> behind) =>
        Notice(title, close: null, behind,
            Label(text, LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
            Button("Try again", OnRetryButtonDown).Bottom(NoticeButton)).At(0, 0).Off();

    private void Show(SceneObject question)
    {
        StopLoadingBar();
        popupContainer.Active = failureContainer.Active = false;
        noInternetPopup.Active = question.Active = true;
    }

    private void StopLoadingBar()
    {
        _turning?.Kill();
        loadingImage.Active = false;
    }
}
