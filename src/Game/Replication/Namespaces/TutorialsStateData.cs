namespace Quillfen.Nelvora.States;

/// <summary>Namespace "tutorials".</summary>
public sealed class TutorialsStateData : State
{
    public Dictionary<string, TutorialData>? Tutorials { get; set; }
}

public sealed record TutorialData(bool SeenFtue, Dictionary<string, bool>? Meta);
