using Nelvora.Engine.Drawing;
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

    /// <summary>The player wanted to take part in something, and hasn't asked for this.</summary>
    public bool IsForEvent { get; init; }

    /// <summary>The event that the player wanted to join, if it is known.</summary>
    public WantedEvent? Wanted { get; init; }
}

/// <summary>The event that the player is about to join, perhaps for the first time.</summary>
/// <param name="Name">In the player's language.</param>
/// <param name="Aim">What the player has to do there, and what for: the key of a text, into which the amount is filled.</param>
public sealed record WantedEvent(string Name, Sprite? Picture, string Aim, int Amount);
