using Quillfen.Nelvora.Common.Common.BetweenLevels.Data;

namespace Quillfen.Nelvora.Common.Common.BetweenLevels.Data
{
    /// <summary>Something that a feature may show between two levels. Both functions get the name of the moment.</summary>
    public sealed record BetweenLevelEventData(string Id, int Priority, Func<string, bool>? ShouldShowFunc, Action<string>? ShowAction);
}

namespace Quillfen.Nelvora.Common.Common.BetweenLevels
{
    /// <summary>What features may show between two levels. Timed events are something else.</summary>
    public interface IBetweenLevelsEventsProvider
    {
        void Register(BetweenLevelEventData eventData);
        void UnRegister(string id);

        /// <summary>Shows one entry at most and returns its priority, or -1.</summary>
        int ShowEvent(string source);
    }

    public sealed class BetweenLevelsEventsProvider : IBetweenLevelsEventsProvider
    {
        private readonly Dictionary<string, BetweenLevelEventData> _eventsData = [];

        public void Register(BetweenLevelEventData eventData) => _eventsData[eventData.Id] = eventData;
        public void UnRegister(string id) => _eventsData.Remove(id);

        public int ShowEvent(string source)
        {
            if (_eventsData.Values.OrderBy(data => data.Priority)
                .FirstOrDefault(data => data.ShouldShowFunc?.Invoke(source) == true) is not { } shown)
                return -1;
            shown.ShowAction?.Invoke(source);
            return shown.Priority;
        }
    }
}
