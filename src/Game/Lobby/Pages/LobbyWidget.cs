namespace Nelvora.Game.Lobby.Pages;

/// <summary>
/// A part of the lobby's main page that a feature brings along: it is found by its template's name, which begins with
/// <see cref="Place"/>, and puts itself where it belongs.
/// </summary>
public abstract class LobbyWidget : GameView
{
    public const string Place = "LobbyWidgets/";

    /// <summary>Called whenever the page opens.</summary>
    public virtual void Initialize() { }

    /// <summary>Called when the lobby closes.</summary>
    public virtual void Deactivate() { }
}
