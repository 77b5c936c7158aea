using Nelvora.Engine.Drawing;
using Nelvora.Game.Screens;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <param name="onCompleteAction">Run after the player has saved.</param>
/// <param name="isInitializedCredentials">The player has had a name before.</param>
/// <param name="onClosedAction">Run when the player leaves without saving.</param>
public sealed class EnterCredentialsPopUpArguments(Action? onCompleteAction, bool isInitializedCredentials, Action? onClosedAction) : ScreenArguments(onCompleteAction)
{
    public bool isInitializedCredentials { get; } = isInitializedCredentials;
    public Action? onClosedAction { get; } = onClosedAction;

    /// <summary>The player wanted to take part in something, and hasn't asked for this.</summary>
    public bool IsForEvent { get; init; }

    /// <summary>What that was, if somebody has told.</summary>
    public WantedEvent? Wanted { get; init; }
}

/// <summary>What the player is about to join. He may never have seen it from within.</summary>
/// <param name="Name">In his language.</param>
/// <param name="Aim">What one does there, and what for: a text's key, with its amount.</param>
public sealed record WantedEvent(string Name, Sprite? Picture, string Aim, int Amount);
