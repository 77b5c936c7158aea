namespace Quillfen.Nelvora.States;

/// <summary>Whom to believe at a login: the old document, the new states or the device.</summary>
public static class StateConst
{
    public const string MigrationModeToggleName = "state_migration_mode";

    /// <summary>Only the old document counts, which the backend takes no more: what is played then stays on this device.</summary>
    public const string OffMode = "off";
    public const string Phase1SimulateMode = "phase1Simulate";
    public const string Phase1OnMode = "phase1On";
    public const string Phase2SimulateMode = "phase2Simulate";

    /// <summary>The game ships with this one, and nobody changes it: whoever wants to know how progress is kept reads its strategies, and none of the others.</summary>
    public const string Phase2OnMode = "phase2On";

    internal const string Tag = "state-replicator";
}
