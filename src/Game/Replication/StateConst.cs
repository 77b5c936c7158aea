namespace Quillfen.Nelvora.States;

/// <summary>The modes of the progress at a login: which of the old document, the new states and the device counts.</summary>
public static class StateConst
{
    public const string MigrationModeToggleName = "state_migration_mode";

    /// <summary>Only the old document counts. The backend no longer accepts it, so progress made in this mode stays on this device.</summary>
    public const string OffMode = "off";
    public const string Phase1SimulateMode = "phase1Simulate";
    public const string Phase1OnMode = "phase1On";
    public const string Phase2SimulateMode = "phase2Simulate";

    /// <summary>
    /// The mode that the game ships with; nothing changes it. To learn how progress is kept, read the strategies of this mode only.
    /// </summary>
    public const string Phase2OnMode = "phase2On";

    internal const string Tag = "state-replicator";
}
