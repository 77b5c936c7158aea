namespace Core.Analytics;

/// <summary>Adds data to every event, once the player's own data is there.</summary>
public interface IEventKeys
{
    void AddTo(Dictionary<string, object?> parameters);
}
