namespace Modules.UI.DynamicPopupModule.Scripts.Popup;

public static class PopupClosing
{
    /// <summary>Also for one that a quick player has closed before it was quite open.</summary>
    public static async Task UntilClosed(this IPopupView popup)
    {
        if (popup.IsClosed)
            return;
        var closed = new TaskCompletionSource();
        popup.OnClosed += () => closed.TrySetResult();
        await closed.Task;
    }
}
