/*
 * Holds one invitation token in memory and in PlayerPrefs. The constructor loads it, and each
 * change is saved at once, so it survives a restart. InviteFriendsDeeplinkService reads it for
 * sending, and resets it after the backend's confirmation.
 */
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Modules.InviteFriends;

public sealed class InviteFriendsDeepLinkLocalModelData
{
    /// <summary>
    /// The name is part of the saved JSON, so renaming it would lose a token that is still waiting.
    /// </summary>
    public string DeepLinkSub1Result = "";
}

/// <summary>Stores whose invitation the player has followed, until the backend knows it.</summary>
public sealed class InviteFriendsDeepLinkModel
{
    private const string LocalDataKey = "InviteFriendsDeepLinkLocalModelData";

    private readonly InviteFriendsDeepLinkLocalModelData _data;

    /// <summary>
    /// Saved text that can't be read counts as no token, and is overwritten by the next change.
    /// </summary>
    public InviteFriendsDeepLinkModel(ILogger logger) => _data = Load(logger) ?? new();

    public string GetDeepLinkSub1Result() => _data.DeepLinkSub1Result;

    public void SetDeepLinkSub1Result(string token)
    {
        _data.DeepLinkSub1Result = token;
        PlayerPrefs.Current.Set(LocalDataKey, JsonConvert.SerializeObject(_data));
    }

    public void ResetDeepLinkSub1Result() => SetDeepLinkSub1Result("");

    private static InviteFriendsDeepLinkLocalModelData? Load(ILogger logger)
    {
        try
        {
            return JsonConvert.DeserializeObject<InviteFriendsDeepLinkLocalModelData>(PlayerPrefs.Current.Get(LocalDataKey));
        }
        catch (JsonException error)
        {
            logger.Error(
                $"An error occured while deserializing InviteFriendsDeepLinkLocalModelData. Deep linking will not work properly. The general gameplay flow should not be affected. Error: {error}",
                InviteFriendsConst.InviteFriendsErrorTag);
            return null;
        }
    }
}
