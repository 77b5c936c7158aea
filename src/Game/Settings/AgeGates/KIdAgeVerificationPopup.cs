/*
 * Builds a screen of four hidden panels and turns each showing into a task that ends when the
 * player presses the panel's button. Show switches one panel on and hands out the task; the shared
 * button handler hides the panels and completes it. All panels share one completion source, so a
 * message has to be confirmed before the next is shown, or the first caller would wait for a task
 * that nothing completes.
 */
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>The age gate's messages while the game loads: one panel at a time, each with one button.</summary>
public sealed class KIdAgeVerificationPopup : Component, IKIdAgeVerificationPopup
{
    private readonly SceneObject infoPopupNewUsers, infoPopupExistingUsers, blockedPopup, errorPopup;
    private TaskCompletionSource? _completionSource;

    [Template("KIdAgeVerificationPopup")]
    public KIdAgeVerificationPopup()
    {
        var all = Screen(
            infoPopupNewUsers = Panel(Waving("owl", x: -110), "How old are you?", "calendar", "AGE_GATE_NEW_PLAYER", "Continue"),
            infoPopupExistingUsers = Panel(Waving("owl", x: -110), "How old are you?", "calendar", "AGE_GATE_KNOWN_PLAYER", "Continue"),
            blockedPopup = Panel(Waving("owl", x: -110), "Not yet!", "shield", "AGE_GATE_BLOCKED", "OK"),
            errorPopup = Panel(Shrugging("owl", x: -110), "We don't know your age yet", "mail", "AGE_GATE_FAILED", "OK"))
            .With(this);
        var canvas = all.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 306;
    }

    public Task ShowInfoPopupNewUsers() => Show(infoPopupNewUsers);
    public Task ShowInfoPopupExistingUsers() => Show(infoPopupExistingUsers);
    public Task ShowBlockedPopup() => Show(blockedPopup);
    public Task ShowErrorPopup() => Show(errorPopup);

    public void OnConfirmButtonClick()
    {
        // The handler isn't told which panel was open, so it hides all four. This comes before the
        // task is completed, because the waiting code may go on inside TrySetResult and show the
        // next panel, which would then be hidden again.
        infoPopupNewUsers.Active = infoPopupExistingUsers.Active = blockedPopup.Active = errorPopup.Active = false;
        _completionSource?.TrySetResult();
    }

    private Task Show(SceneObject panel)
    {
        // The source exists before the panel can be seen, so a press finds the task that belongs
        // to it.
        _completionSource = new TaskCompletionSource();
        panel.Active = true;
        return _completionSource.Task;
    }

    private SceneObject Panel(SceneObject owl, string title, string icon, string text, string button) => Group(0, 0,
        Shade(),
        Notice(title, close: null, [owl, Beside(icon)],
            Label(text, LargeInk, NoticeWords, lines: 5).Top(NoticeTop),
            Button(button, OnConfirmButtonClick).Bottom(NoticeButton)).At(0, 0)).Fill().Off();

    [Sample("ageGate")] public static SceneObject ForNewPlayer() => Sample(static popup => popup.ShowInfoPopupNewUsers());
    [Sample("ageGateBlocked")] public static SceneObject Blocked() => Sample(static popup => popup.ShowBlockedPopup());
    [Sample("ageGateFailed")] public static SceneObject Failed() => Sample(static popup => popup.ShowErrorPopup());

    /// <summary>
    /// Nobody waits for the button in a sample, so the task is dropped.
    /// </summary>
    private static SceneObject Sample(Func<KIdAgeVerificationPopup, Task> show)
    {
        var popup = new KIdAgeVerificationPopup();
        _ = show(popup);
        return popup.SceneObject;
    }
}
