using System.Diagnostics;
using Modules.NelvoMaster.Scripts.Service;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.StickyConfiguration;

/// <summary>The events that the backend has fixed for the player, by kind. Their holders know what is in them.</summary>
public sealed record StickyGameConfig([property: JsonProperty("gameConfig")] Dictionary<string, JToken?>? GameConfig);

/// <summary>Gets the events that the player has joined, with the values that the backend has fixed for this player.</summary>
public sealed class StickyGameConfigResolver(IStickyConfigurationService service, IMetricsReporter metrics, ILogger logger)
{
    /// <summary>A game without such a configuration has no such events.</summary>
    public async Task Run(int progress)
    {
        try
        {
            new UpdateResolvedStickyGameConfigDataCommand().Execute(await DownloadAndParseStickyGameConfig(progress));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error);
        }
    }

    private async Task<StickyGameConfig?> DownloadAndParseStickyGameConfig(int level)
    {
        var began = Stopwatch.GetTimestamp();
        try
        {
            if (await service.GetStickyConfiguration(level) is not { Length: > 0 } text)
                return null;
            var config = await Task.Run(() => JsonConvert.DeserializeObject<StickyGameConfig>(text));
            metrics.Send("client_sticky_game_config_parse_time", (float)Stopwatch.GetElapsedTime(began).TotalSeconds);
            return config;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error(error.Message);
            return null;
        }
    }
}

/// <summary>The backend's plan covers two weeks at most, so a game that stays open asks for it each day.</summary>
public sealed class StickyGameConfigRefresh(StickyGameConfigResolver resolver, IPlayerProgress progress, ITimeProvider time) : GameService
{
    private long _lastAsked = time.ServerTimeInMilliseconds;

    public override Task InitializeAsync()
    {
        Listen<ReturnToLobbySignal>(AskDaily);
        return Task.CompletedTask;
    }

    private void AskDaily()
    {
        if (time.ServerTimeInMilliseconds - _lastAsked < TimeSpan.MillisecondsPerDay)
            return;
        _lastAsked = time.ServerTimeInMilliseconds;
        resolver.Run(progress.GetProgress).Forget();
    }
}

/// <summary>Gives each kind of event to the holder that is marked with its key.</summary>
public sealed class UpdateResolvedStickyGameConfigDataCommand
{
    /// <summary>Golden tiles, and streaks of wins.</summary>
    private static readonly string[] Kinds = ["improvedGae", "calendricFortunePathEvents"];

    public void Execute(StickyGameConfig? stickyGameConfig)
    {
        foreach (var kind in Kinds)
            ConfigurationReceivers.Give(kind, Sanitize(stickyGameConfig?.GameConfig?.GetValueOrDefault(kind) as JArray));
    }

    private static JArray Sanitize(JArray? events) => new(events?.Where(static one => one.Type != JTokenType.Null) ?? []);
}
