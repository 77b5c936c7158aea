/*
 * Collects the remaining-time properties of all providers once, at construction, and hands them
 * out by id.
 */
using Quillfen.Nelvora.Common.Common;

namespace Quillfen.Nelvora.Common.Common
{
    /// <summary>A feature that publishes how much time it has left.</summary>
    public interface ITimeCounterProvider
    {
        string Id { get; }
        BindableProperty<TimeSpan> TimeLeft { get; }
    }
}

namespace Quillfen.Nelvora.Common
{
    /// <summary>The times of all features, by their id.</summary>
    public sealed class TimeCountersHandler
    {
        private readonly Dictionary<string, BindableProperty<TimeSpan>> _timeCounterProviders = [];

        public TimeCountersHandler(IEnumerable<ITimeCounterProvider> providers, ILogger logger)
        {
            foreach (var provider in providers)
            {
                // The first provider with an id wins; a later one is logged and skipped, so a
                // duplicate does not stop construction.
                if (!_timeCounterProviders.TryAdd(provider.Id, provider.TimeLeft))
                    logger.Error($"Failed to add timeCounterProvider {provider.Id} because it's already added.");
            }
        }

        /// <summary>
        /// Hands out the provider's own property, not a snapshot, so a caller can subscribe to its
        /// changes. For an unknown id it returns false and timeLeft is null.
        /// </summary>
        public bool TryGetTimeCounterProvider(
            string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out BindableProperty<TimeSpan>? timeLeft) =>
            _timeCounterProviders.TryGetValue(id, out timeLeft);
    }
}
