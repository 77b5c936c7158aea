namespace Utilies.SharedUtilities;

public static class LevelEditorBootstrapConstants
{
    /// <summary>The number of the level that is being tried out.</summary>
    public const int TestLevelIndex = 99999;
}

/// <summary>Connects an editor of levels with the game in which it tries them out.</summary>
public static class TestLevelService
{
    public static event Action<int, bool>? RunTestLevel;
    public static event Action? ReturnToLevelEditor;

    public static bool ReturnedFromLobby { get; private set; }

    public static void DispatchTestLevel(int uniqueTilesCount, bool boosterSelection) => RunTestLevel?.Invoke(uniqueTilesCount, boosterSelection);
    public static void DispatchReturnToLevelEditor() => ReturnToLevelEditor?.Invoke();
    public static void SetReturnedFromLobby(bool value) => ReturnedFromLobby = value;
}
