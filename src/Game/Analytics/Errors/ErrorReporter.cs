/*
 * Builds a report from each log message and puts it into Storage, from which FlushReports sends it
 * later. A flush marks the waiting reports in _itemsInProcess, groups them by tag and starts one
 * request per group. Send removes a group from Storage only after success and takes its marks away
 * in any case, so that a failed group is picked up by a later flush.
 */
using Core.Analytics;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Logger.Models;
using Nelvora.Core.Contracts;
using Nelvora.Core.Foundation;
using Nelvora.Core.Logging;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>
/// Turns log messages into reports, and keeps each until the service has received it. Errors are always reported, but without the player's identity
/// if the player has objected to sharing data.
/// </summary>
public sealed class ErrorReporter(
    IUserInfo userInfo, ITimeProvider timeProvider, IConfigDefaultsService configDefaultsService, AnalyticsWrapperSender events,
    ICcpaConsentProvider consent)
{
    /// <summary>
    /// With 23 waiting reports of one tag, this makes three requests of 10, 10 and 3.
    /// </summary>
    private const int MessagesInGroup = 10;

    private readonly HashSet<Guid> _itemsInProcess = [];

    public LocalReporterCoralogixStorage Storage { get; } = new(configDefaultsService);

    /// <summary>Reports wait until this is set.</summary>
    public Uri? LoggerUrl { get; set; }

    public void Report(LogMessageData data) => Storage.Add(PrepareReportItem(data));

    /// <summary>Skips reports that are already being sent.</summary>
    public Task FlushReports()
    {
        if (LoggerUrl is not { } url)
            return Task.CompletedTask;
        // Add returns true only for an id that is not yet in the set, so this selects and marks in
        // one step. ToList keeps the result: running the query again would find the ids marked and
        // return nothing.
        var waiting = Storage.GetAllReports.Where(item => _itemsInProcess.Add(item.Id)).ToList();
        return Task.WhenAll(GroupItems(waiting).Select(group => Send(url, group)));
    }

    /// <summary>
    /// Consent is asked when the report is made, not when it is sent.
    /// </summary>
    public CoralogixReportItem PrepareReportItem(LogMessageData data) =>
        new(GameConfiguration.AppClientName, data.Tag, consent.IfAllowed(userInfo.ClientDeviceId), [LogItemHandler(data)]);

    /// <summary>Each request may only contain reports of one kind.</summary>
    private static IEnumerable<CoralogixReportItem[]> GroupItems(List<CoralogixReportItem> items) => items
        .OrderBy(static item => item.SubsystemName, StringComparer.Ordinal)
        .GroupBy(static item => item.SubsystemName)
        .SelectMany(static group => group.Chunk(MessagesInGroup));

    /// <summary>Whether or not this succeeds, the items can be sent again later.</summary>
    private async Task Send(Uri url, CoralogixReportItem[] group)
    {
        Guid[] ids = [.. group.Select(static item => item.Id)];
        try
        {
            // The sender's data comes from the first item, and the entries of the whole group are
            // joined in their order. The group has one SubsystemName, because GroupItems splits by
            // it.
            var together = group[0] with { LogEntries = [.. group.SelectMany(static item => item.LogEntries)] };
            if (await HttpWebRequestReporter.SendReport(url, together.GetMessage(), timeProvider))
                Storage.RemoveById(ids);
        }
        finally
        {
            // Runs after the removal, so a delivered report has left Storage before its id is
            // free. Otherwise another flush could take it again. It also runs when sending throws.
            _itemsInProcess.ExceptWith(ids);
        }
    }

    private CoralogixLogItem LogItemHandler(LogMessageData data)
    {
        var now = new DateTimeOffset(timeProvider.UtcNow).ToUnixTimeMilliseconds();
        var body = Body(data);
        if (events.IsLocalDataLoaded)
            body["userLevel"] = PlayerData.Progress;
        // The payload comes last and replaces equal keys, so a value named "msg" takes the place
        // of the message from Body. Another type of payload, or none, adds nothing.
        foreach (var (key, value) in (data.Payload as LoggerPayload)?.Data ?? [])
            body[key] = value;
        // An entry that was kept while there was no connection has its own time.
        if (body.GetValueOrDefault("cached_timestamp_ms") is long cached)
        {
            // Only a value of type long gets here; a number kept as int or string is ignored.
            // Entry and body then show the same time, while otherwise one comes from UtcNow and
            // the other from the server time.
            now = cached;
            body["timestamp"] = $"{cached}";
        }
        return new CoralogixLogItem(now, LogFormat.GetSeverityType(data.LogType), data.Tag, body);
    }

    /// <summary>
    /// With a stack trace, the hash depends on that alone, so differing messages from the same
    /// place count as one error. It is made from the full trace, although "msg" is cut.
    /// </summary>
    private Dictionary<string, object?> Body(LogMessageData data) => new()
    {
        ["msg"] = LogFormat.Cut(data.Stacktrace == null ? data.Message : $"{data.Message}\n{data.Stacktrace}"),
        ["timestamp"] = timeProvider.ServerTimeInMilliseconds,
        ["memberName"] = data.CallerMemberName,
        ["errorHash"] = data.Stacktrace != null
            ? ErrorHashUtils.GetErrorHash(data.Stacktrace, callerPath: null, callerName: null)
            : ErrorHashUtils.GetErrorHashFromMessage(data.Message, data.CallerFilePath, data.CallerMemberName),
        ["severity"] = $"{data.LogType}",
        ["clientVersion"] = EngineApplication.Version,
        ["deviceModel"] = EngineApplication.DeviceModel,
        ["osVersion"] = EngineApplication.DeviceOs,
        ["deviceType"] = (int)EngineApplication.DeviceType,
        ["versionCode"] = EngineApplication.BuildNumber,
        ["country"] = userInfo.CountryCode,
        ["userId"] = consent.IfAllowed(userInfo.UserId),
        ["profileName"] = ProfileInformationService.ProfileId,
        ["client_device_id"] = consent.IfAllowed(userInfo.ClientDeviceId),
    };
}
