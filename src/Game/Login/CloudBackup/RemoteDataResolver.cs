/*
 * Translates between the device's models and a backup document that holds one text per model. Each
 * parser handles one model, and the full name of the model's type is its key in both directions.
 * FetchRemoteData gets the document and writes it into the models; SaveDataToRemote sends them the
 * other way.
 */
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.BulkProgress;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;

namespace Data.DataBaseNS.RemoteDataNS;

/// <summary>The player's old document: all models that were backed up as one. It is read; the backend takes none any more.</summary>
public sealed partial class RemoteDataResolver(
    PlayerBulkDataService progressService, IUserInfo userInfo, ILoginService loginService, Lazy<IStateReplicator> stateReplicator,
    Lazy<ConfigurationService> configuration, PlayerChange playerChange, Lazy<IAppCycleAnalyticsService> analytics, KVTAnalytics sessions)
{
    /// <summary>
    /// Collected once at construction, so a parser that is registered later takes no part.
    /// </summary>
    private readonly RemoteDataParser[] _remoteDataParsers = [.. BaseData.HoldersThatAre<RemoteDataParser>()];
    private readonly JsonSerializerSettings _remoteSerializationSettings = RemoteDataContractResolver.NewSettings();

    /// <summary>
    /// Renaming a model or moving its namespace changes its key, and older documents then no longer
    /// match. Two parsers for one type would make this throw.
    /// </summary>
    public Dictionary<string, string> GetLocalDictionary() =>
        _remoteDataParsers.ToDictionary(
            parser => parser.GetModelType().FullName!, parser => parser.ConvertModelToString(_remoteSerializationSettings));

    /// <summary>Doesn't replace a backup that has more progress than the device.</summary>
    public async Task<bool> ShouldUploadProgress() => await progressService.GetProgressInfo() is not { } info || PlayerData.Progress >= info.Progress;

    /// <summary>
    /// Doesn't compare progress itself; ShouldUploadProgress has to be asked beforehand.
    /// </summary>
    public Task SaveDataToRemote() => progressService.UploadProgress(PlayerData.Progress, GetLocalDictionary());

    public async Task<ProgressResult> FetchRemoteData()
    {
        var result = await progressService.GetProgress();
        // A failure or a missing document leaves the local models as they are, and the caller sees
        // the result either way.
        if (result is { IsSuccess: true, Data: { } document })
            SaveRemoteDataToLocal(document);
        return result;
    }

    public void SaveRemoteDataToLocal(IReadOnlyDictionary<string, string> remoteData)
    {
        foreach (var parser in _remoteDataParsers)
        {
            // A model that the document lacks keeps its local value, and unknown keys are ignored.
            if (remoteData.TryGetValue(parser.GetModelType().FullName!, out var text))
                parser.SaveRemoteData(text, _remoteSerializationSettings);
        }
        // The claims follow the loop so that they work on the models as the document left them.
        PlayerData.ClaimCoinQue();
        PlayerData.ClaimLotusQue();
    }
}
