/*
 * Adds the player's shown name, avatar and Facebook id to an event, and has the level clock add
 * its own keys. Both methods read the current state and leave out what isn't set.
 */
using Core.Analytics;
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Reports;

public sealed class SettingsKeys(ITimeBaseLevelAnalyticsService levelClock) : ISettingsKeys
{
    public void AddSocialData(IAnalyticsEvent stat)
    {
        var (shown, account) = (LiveEventCredentialsData.Instance.model, AuthStateData.Instance);
        // A name that was entered is reported even if it is empty; otherwise it needs at least one
        // character.
        if (shown.entered || shown.name.Length > 0)
            stat.AddParam("name", shown.name);
        // The social picture goes before the chosen icon, but needs an address to load it from.
        // Without one, the icon's number is reported, provided that the player has entered.
        if (shown.ShouldUseSocialAvatar && !string.IsNullOrEmpty(shown.AvatarUrl))
            stat.AddParam("avatar_id", "facebook_avatar");
        else if (shown.entered)
            stat.AddParam("avatar_id", $"{shown.iconId}");
        if (account is { Provider: AuthProviders.Facebook, UserId.Length: > 0 })
            stat.AddParam("facebook_id", account.UserId);
    }

    public void AddLevelClock(IAnalyticsEvent stat) => levelClock.DecorateEvent(stat);
}
