/*
 * Checks the backend's states, which come from the clean provider, against a second source.
 * CompareStateVersion compares the version number of one namespace; CompareDataModel compares the
 * content of one model by turning both sides into JSON for JsonDifference. Both return true only
 * if the sides agree. A mismatch is logged, and differing versions or contents are also announced
 * by a signal.
 */
using Data;
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Core.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>Compares the backend's states with another source. Any error counts as a difference.</summary>
public static class StateCompareUtility
{
    /// <summary>
    /// Both sides must go through this same serializer, or a mere difference in form would pass for
    /// one in content.
    /// </summary>
    private static readonly JsonSerializer Comparing = JsonSerializer.Create(new JsonSerializerSettings
    {
        ContractResolver = new RemoteDataContractResolver(),
        Converters = [new DateTimeTicksConverter(), new EmptyListConverter<GiftData>()],
        DateParseHandling = DateParseHandling.None,
    });

    public static bool CompareStateVersion(
        ILogger logger, IDataModelProvider cleanModelProvider, IDataModelProvider dataModelProvider, string sourceDataName, string domain)
    {
        var stateVersion = VersionIn(cleanModelProvider);
        var sourceVersion = VersionIn(dataModelProvider);
        if (stateVersion == sourceVersion)
            return true;
        logger.Error(
            $"domain {domain} version is different. {(sourceVersion < stateVersion ? "State" : "Varek")} version is Higher, {sourceDataName} version is {sourceVersion}, state version is {stateVersion}",
            StateConst.Tag);
        SignalBus.Get<ReplicatedNamespaceVersionMismatchSignal>().Invoke(new(domain, sourceVersion, stateVersion, sourceDataName));
        return false;

        // A provider without a version model, like one whose model is null, counts as version 0,
        // so two such sides are equal.
        int VersionIn(IDataModelProvider provider) => provider.Get<StatesVersionDataModel>()?.GetVersion(domain) ?? 0;
    }

    public static bool CompareDataModel(
        ILogger logger, IDataModelProvider cleanModelProvider, IDataModelProvider dataModelProvider, string sourceDataName, Type dataModelType)
    {
        var name = dataModelType.Name;
        try
        {
            // Null on both sides is a failure too, since nothing could be compared. The null cases
            // are only logged; the mismatch signal comes from Difference, which needs two models.
            var difference = (cleanModelProvider.Get(dataModelType), dataModelProvider.Get(dataModelType)) switch
            {
                (null, null) => $"data model {name} is received null on both state and {sourceDataName}",
                (null, _) => $"data model {name} is received null from state",
                (_, null) => $"data model {name} is received null from {sourceDataName}",
                var (clean, other) => Difference(name, clean, other),
            };
            if (difference != null)
                logger.Error(difference, StateConst.Tag);
            return difference == null;
        }
        catch (Exception error)
        {
            // An error while reading or serializing a model becomes an ordinary false, so a caller
            // that goes through several models can carry on with the next.
            logger.Error($"failed to compare data model {name} with exception {error}", StateConst.Tag);
            return false;
        }
    }

    private static string? Difference(string name, object clean, object other)
    {
        var difference = JsonDifference.Between(JObject.FromObject(clean, Comparing), JObject.FromObject(other, Comparing));
        if (difference.Count == 0)
            return null;
        var text = difference.ToString(Formatting.None);
        SignalBus.Get<ReplicatedNamespaceDataMismatchSignal>().Invoke(new(name, text));
        return $"{name} differs {text}";
    }
}
