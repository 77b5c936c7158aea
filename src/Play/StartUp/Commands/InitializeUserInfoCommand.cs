/*
 * Fills the user info with two ids and the region's two-letter country code. Each id is read from
 * its own store and is created and saved only when that store has none.
 */
using Data.DataBaseNS;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Foundation.Commands;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.StartUp.Commands;

/// <summary>Creates permanent ids for the player and this installation, once.</summary>
public sealed class InitializeUserInfoCommand(IWritableUserInfo userInfo, Preferences preferences) : ICommand
{
    private const string NelvoIdKey = "jx_login_nelvo_id", NameWithoutPrefix = "JX";

    public Task ExecuteAsync()
    {
        userInfo.NelvoId = GetNelvoId();
        userInfo.CountryCode = SystemLanguageAndRegionProvider.RegionInfo.TwoLetterISORegionName;
        userInfo.ClientDeviceId = GetClientDeviceId();
        return Task.CompletedTask;
    }

    private string GetNelvoId()
    {
        // An empty stored value counts as missing and is replaced.
        if (preferences.Get(NelvoIdKey) is { Length: > 0 } known)
            return known;
        // An application named "Abc" turns the id "12" into "abc_12"; an empty name or "JX" leaves
        // "12".
        var id = AddPrefixToId(EngineApplication.DeviceUniqueIdentifier, GameConfiguration.AppName);
        preferences.Set(NelvoIdKey, id);
        preferences.Flush();
        return id;
    }

    private string GetClientDeviceId()
    {
        var store = new UserEnrichmentDataSaveLoad();
        var model = store.Load();
        if (string.IsNullOrEmpty(model.clientDeviceID))
        {
            // Unlike the other id, this one is random. Creating it also marks the first session,
            // so later starts that find the saved id leave that flag alone.
            model.clientDeviceID = AddPrefixToId(Guid.NewGuid().ToString(), GameConfiguration.AppName);
            store.Save(model);
            userInfo.IsFirstSessionAfterInstall = true;
        }
        return model.clientDeviceID;
    }

    /// <summary>Adds the application's name to the id, except for the first application, which has no prefix.</summary>
    public static string AddPrefixToId(string id, string appName) =>
        appName is "" or NameWithoutPrefix ? id : $"{appName.ToLowerInvariant()}_{id}";
}
