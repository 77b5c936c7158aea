using Nelvora.Game.Screens;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <param name="onCompleteAction">Run after the player has saved.</param>
/// <param name="isInitializedCredentials">The player has had a name before.</param>
/// <param name="onClosedAction">Run when the player leaves without saving.</param>
public sealed class EnterCredentialsPopUpArguments(Action? onCompleteAction, bool isInitializedCredentials, Action? onClosedAction)
    : ScreenArguments(onCompleteAction)
{
    public bool isInitializedCredentials { get; } = isInitializedCredentials;
    public Action? onClosedAction { get; } = onClosedAction;
}
