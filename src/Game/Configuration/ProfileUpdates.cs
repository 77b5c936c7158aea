/*
 * Passes configuration changes that the backend pushes over a WebSocket channel on to the rest of
 * the game. InitializeAsync subscribes OnUpdate to the topic; each message is raised as
 * PushedProfileUpdateSignal and then reported as a metric with its version.
 */
using System.Globalization;
using Configuration.Data;
using Quillfen.Nelvora.Configuration;
using RealtimeNotification.Runtime.Channel;

namespace Configuration.Data
{
    /// <summary>The player's configuration has changed while the game runs.</summary>
    public sealed record ProfileUpdateData(string? ProfileName, long ProfileVersion);
}

namespace Configuration
{
    public sealed class PushedProfileUpdateFetcher(IWebSocketChannelService channels, IMetricsReporter metrics) : IService
    {
        private const string Topic = "config-updated";

        public Task InitializeAsync()
        {
            channels.Subscribe<ProfileUpdateData>(Topic, OnUpdate);
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            // Names the same topic, type and handler as the subscription in InitializeAsync, so a
            // change to one has to be made in both.
            channels.Unsubscribe<ProfileUpdateData>(Topic, OnUpdate);
            return Task.CompletedTask;
        }

        private void OnUpdate(ProfileUpdateData update)
        {
            SignalBus.Get<PushedProfileUpdateSignal>().Invoke(update);
            metrics.Send(
                "client_pushed_profile_update",
                new MetricDimension("version", update.ProfileVersion.ToString(CultureInfo.InvariantCulture)));
        }
    }
}

namespace Quillfen.Nelvora.Configuration
{
    public sealed class PushedProfileUpdateSignal : Signal<ProfileUpdateData>;
}
