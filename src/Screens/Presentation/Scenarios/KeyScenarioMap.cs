using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>An effect that a view offers by name.</summary>
public sealed class KeyScenarioMap : IHeld
{
    public string ScenarioKey = "";
    public ScenarioBase? Scenario;

    void IHeld.Join(SceneObject holder) => ((IHeld?)Scenario)?.Join(holder);
}

public static class KeyScenarioMaps
{
    /// <summary>Starts the first effect of that name, if there is one.</summary>
    public static void Play(this IEnumerable<KeyScenarioMap>? effects, string? key)
    {
        if (!string.IsNullOrEmpty(key))
            effects?.FirstOrDefault(effect => effect.ScenarioKey == key)?.Scenario.ExecuteSafe();
    }
}
