namespace Modules.LiveEvent.Scripts;

/// <summary>The frames around a player's picture. Other numbers show none.</summary>
public static class PlayerFrames
{
    public const int None = 0, Golden = 1, Premium = 2;
}

/// <summary>The player's name, picture and frame, as others see them.</summary>
public interface IPlayerCredentialsService
{
    string? PlayerAvatarUrl { get; set; }
    bool SocialProfileEnabled { get; }
    string GetPlayerName();

    /// <summary>The icon, or <see cref="PlayerCredentialsService.SocialImageId"/> while the social picture is shown.</summary>
    int GetPlayerIconIdOrAvatarId();
    int GetPlayerIconId();
    int GetPlayerFrameIndex();
    void SetPlayerFrameIndex(int frameIndex);

    /// <summary>What the player has chosen.</summary>
    void UpdateCredentials(string name, int iconId);
    bool IsEntered();
    void ResetCredential();

    /// <summary>Stores the data of the player's social account, until the player has chosen a name and a picture.</summary>
    void CreateSocialProfile(string name, string? socialAvatarUrl);
    void UpdateSocialProfile(string name, string? socialAvatarUrl);
    void ResetSocialAvatar();

    /// <summary>Empty while the icon is shown.</summary>
    string GetSocialAvatarUrlToShow();
    string GetAvatarType();
    event Action? OnCredentialEntered;
}
