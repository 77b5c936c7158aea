/*
 * Keeps the player's name, picture and frame in one stored model, and decides whether the chosen
 * icon or the picture of the social account is shown. Reads load the model anew, and writes go
 * through Change, which loads, alters and saves it. Changes of name or picture made by the player
 * or taken from the account are also reported through a signal, after they are saved, because the
 * report reads the stored model.
 */
using System.Globalization;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;

namespace Modules.LiveEvent.Scripts;

public sealed class PlayerCredentialsService(
    ISaveLoadData<LiveEventCredentialsDataModel> credentials, IConfigDefaultsService toggles, IAuthService auth) : IPlayerCredentialsService
{
    /// <summary>Stands for the social picture among the icons.</summary>
    public const int SocialImageId = 1000;

    private const string ByPlayer = "user", ByAccount = "auto";

    public event Action? OnCredentialEntered;

    public string? PlayerAvatarUrl { get => Model.AvatarUrl; set => Change(model => model.AvatarUrl = value); }
    public bool SocialProfileEnabled => toggles.GetToggle("social_profile_enabled");

    private LiveEventCredentialsDataModel Model => credentials.Load();
    private bool IsConnectedToFacebook => auth.HasState && auth.Provider == AuthProviders.Facebook;
    private bool ShouldUseSocialAvatar => IsConnectedToFacebook && Model.ShouldUseSocialAvatar;
    /// <summary>
    /// All must hold: the feature is on, the player is signed in through Facebook, hasn't preferred
    /// an icon, and an address is stored. Otherwise the stored icon counts.
    /// </summary>
    private bool HasSocialIcon => SocialProfileEnabled && ShouldUseSocialAvatar && !string.IsNullOrEmpty(Model.AvatarUrl);

    public string GetPlayerName() => Model.name;
    public int GetPlayerIconIdOrAvatarId() => HasSocialIcon ? SocialImageId : Model.iconId;
    public int GetPlayerIconId() => Model.iconId;
    public int GetPlayerFrameIndex() => Model.frameIndex;
    public void SetPlayerFrameIndex(int frameIndex) => Change(model => model.frameIndex = frameIndex);
    public bool IsEntered() => Model.entered;
    public string GetSocialAvatarUrlToShow() => ShouldUseSocialAvatar ? Model.AvatarUrl ?? "" : "";
    public string GetAvatarType() => !Model.entered ? "not_exists" : HasSocialIcon ? "social_media_avatar" : "generic_avatar";

    public void UpdateCredentials(string name, int iconId)
    {
        // Read before SetCredentials, which sets the flag; afterwards even a first entry would be
        // reported as an update.
        var wasEntered = IsEntered();
        SetCredentials(name, iconId);
        // Choosing 1000 turns the social picture on, and choosing icon 4 turns it off. Either way
        // the name is now the player's own, and UpdateSocialProfile leaves it alone. This precedes
        // the report, which would otherwise name the picture by the old choice.
        if (IsConnectedToFacebook && SocialProfileEnabled)
            Change(model => (model.ShouldUseSocialAvatar, model.ShouldUseSocialName) = (iconId == SocialImageId, false));
        ReportSocialProfileUpdate(name, iconId, ByPlayer, wasEntered);
    }

    public void CreateSocialProfile(string name, string? socialAvatarUrl)
    {
        // Stored first, so that the listeners of OnCredentialEntered and the report find the new
        // address.
        PlayerAvatarUrl = socialAvatarUrl;
        // The random icon is what the player has whenever the social picture can't be shown.
        var (icon, wasEntered) = (CredentialsUtils.RandomizeIconId(), IsEntered());
        SetCredentials(name, icon);
        ReportSocialProfileUpdate(name, icon, ByAccount, wasEntered);
        SignalBus.Get<SocialProfileCreatedSignal>().Invoke();
    }

    public void UpdateSocialProfile(string name, string? socialAvatarUrl)
    {
        if (Model.name == name && Model.AvatarUrl == socialAvatarUrl)
            return;
        Change(model =>
        {
            // An empty address keeps the stored picture; only ResetSocialAvatar and the setter can
            // clear it.
            if (!string.IsNullOrEmpty(socialAvatarUrl))
                model.AvatarUrl = socialAvatarUrl;
            if (model.ShouldUseSocialName && name.Length > 0)
                model.name = name;
        });
        // Reports the stored values, since the name or address passed in may have been ignored.
        ReportSocialProfileUpdate(Model.name, Model.iconId, ByAccount, IsEntered());
    }

    /// <summary>
    /// The address of the social picture and the frame are kept.
    /// </summary>
    public void ResetCredential() => Change(model =>
        (model.name, model.iconId, model.entered, model.ShouldUseSocialName, model.ShouldUseSocialAvatar) = ("", 0, false, true, true));

    public void ResetSocialAvatar() => Change(model => (model.AvatarUrl, model.ShouldUseSocialAvatar) = (null, true));

    /// <summary>The stored icon survives the choice of the social picture.</summary>
    private void SetCredentials(string name, int iconId)
    {
        // With icon 7 stored, choosing 1000 keeps 7, to return to later. The event follows the
        // save, so listeners read the new values.
        Change(model => (model.name, model.iconId, model.entered) = (name, iconId == SocialImageId ? model.iconId : iconId, true));
        OnCredentialEntered?.Invoke();
    }

    private void ReportSocialProfileUpdate(string name, int iconId, string source, bool wasEntered) =>
        SignalBus.Get<SocialProfileUpdateSignal>().Invoke(new(name, AnalyticsAvatarId(iconId), source, wasEntered ? "update" : "create"));

    private string AnalyticsAvatarId(int iconId) =>
        !string.IsNullOrEmpty(Model.AvatarUrl) && (iconId == SocialImageId || Model.ShouldUseSocialAvatar)
            ? "facebook_avatar"
            : iconId.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Fields that belong together should be set in one call, which saves them at once.
    /// </summary>
    private void Change(Action<LiveEventCredentialsDataModel> change)
    {
        var model = Model;
        change(model);
        credentials.Save(model);
    }
}
