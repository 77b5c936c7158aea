namespace Core.Analytics;

/// <summary>Has something to tell with every event, once the player's own data is here.</summary>
public interface IEventKeys
{
    void AddTo(Dictionary<string, object?> parameters);
}
