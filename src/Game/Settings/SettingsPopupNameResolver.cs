/*
 * Works out the popup's name afresh on each call from the game state, the new_menu toggle and the
 * invitation flag, in that order.
 */
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Settings;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Chooses the settings screen for the place where the player is.</summary>
public sealed class SettingsPopupNameResolver(IConfigDefaultsService defaults, IGameStateManager gameStateManager, IInvitations? inviteFriends = null)
{
    public const string InLevel = "SettingsPopupInLevel", Menu = "HamburgerMenuPopup";

    public bool NewMenuEnabled => defaults.GetToggle("new_menu");

    /// <summary>
    /// Outside the lobby the toggle doesn't matter: a daily puzzle gets InLevel even with the new
    /// menu.
    /// </summary>
    public string GetName() => gameStateManager.GameState != GameState.LOBBY ? InLevel
        : NewMenuEnabled ? Menu
        : inviteFriends?.IsFeatureFlagActive() == true ? SettingsPopupInviteFriends.ScreenName : SettingsPopUpLifeSystem.ScreenName;
}
