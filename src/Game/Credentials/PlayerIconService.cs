/*
 * Chooses between a picture shipped with the game and one at a web address, and only describes it;
 * the caller does the loading.
 */
using Modules.LiveEvent.Scripts;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RawTexture;

namespace Quillfen.Nelvora.Common.Common.Service;

/// <summary>Returns the asset of a player's picture, without loading it. This never fails.</summary>
public interface IPlayerIconService
{
    IAsset GetPlayerAvatarAsset(int id);

    /// <summary>The icon only where there is no address.</summary>
    IAsset GetSocialAvatarOrIconAvatar(string? url, int id);
}

public sealed class PlayerIconService(IPlayerCredentialsService credentials) : IPlayerIconService
{
    private const string AvatarsResourceFolderPath = "Avatars";

    /// <summary>
    /// Icon 7 becomes "Avatars/7", whether or not such a picture exists. The social id stands for
    /// this player's own address, so another player's photo has to come in as the url of
    /// GetSocialAvatarOrIconAvatar.
    /// </summary>
    public IAsset GetPlayerAvatarAsset(int id) => id == PlayerCredentialsService.SocialImageId
        ? Remote(credentials.PlayerAvatarUrl ?? "")
        : new ResourceAsset($"{AvatarsResourceFolderPath}/{id}");

    public IAsset GetSocialAvatarOrIconAvatar(string? url, int id) => string.IsNullOrEmpty(url) ? GetPlayerAvatarAsset(id) : Remote(url);

    private static RemoteRawTextureAsset Remote(string url) => new(url, RemoteTextureConfig.Id, useAbsoluteUrlPath: true);
}
