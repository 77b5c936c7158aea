namespace Modules.UI.DynamicPopupModule.Scripts.Popup;

public static class PopupClosing
{
    /// <summary>Completes when the popup has closed, even if a quick player has closed it before it was fully open.</summary>
    public static async Task UntilClosed(this IPopupView popup)
    {
        if (popup.IsClosed)
            return;
        var closed = new TaskCompletionSource();
        popup.OnClosed += () => closed.TrySetResult();
        await closed.Task;
    }
}
