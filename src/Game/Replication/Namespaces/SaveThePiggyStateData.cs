namespace Quillfen.Nelvora.States;

/// <summary>Namespace "saveThePiggy".</summary>
public sealed class SaveThePiggyStateData : State
{
    public long CooldownResetAt { get; set; }
    public List<SaveThePiggyCompletedStage>? CompletedStages { get; set; }
    public int AttemptNum { get; set; }
}

/// <summary>A stage that the player has won.</summary>
public sealed class SaveThePiggyCompletedStage
{
    public string? Id;
    public int Index, Stars;
}
