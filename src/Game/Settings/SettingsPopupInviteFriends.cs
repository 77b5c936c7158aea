/*
 * Adds a row for inviting friends to the lobby settings. The base constructor needs the finished
 * row, while the click handler needs the finished popup. A Link therefore goes first: it makes the
 * row, the base builds its list with it, and the handler is attached afterwards.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>The settings, with a way to bring friends. Only used if <c>new_menu</c> is false.</summary>
public sealed class SettingsPopupInviteFriends : SettingsPopUpLifeSystem
{
    public new const string ScreenName = "SettingsPopupInviteFriends";

    private readonly SceneObject _inviteFriendsButton;

    [Template(ScreenName)]
    public SettingsPopupInviteFriends() : this(new Link()) { }

    private SettingsPopupInviteFriends(Link link) : base(link.Row)
    {
        _inviteFriendsButton = link.Row;
        link.Clicked = OnInviteFriendsButtonDown;
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // Set before the base activates, since that ends by measuring the list. Without a service
        // the row stays hidden.
        _inviteFriendsButton.Active = GameSettingsService?.IsInviteFriendsButtonActive == true;
        base.Activate(screenArguments);
    }

    public void OnInviteFriendsButtonDown() => GameSettingsService?.OpenInviteFriends(SettingsScreenArguments);

    /// <summary>The row is there before the popup that it belongs to.</summary>
    private sealed class Link
    {
        /// <summary>
        /// The lambda reads Clicked at the moment of the click, so a handler set later still works;
        /// until then a click does nothing.
        /// </summary>
        public Link() => Row = SettingRow("team", "Invite friends", Onwards(), () => Clicked?.Invoke());

        public SceneObject Row { get; }
        public Action? Clicked { get; set; }
    }
}
