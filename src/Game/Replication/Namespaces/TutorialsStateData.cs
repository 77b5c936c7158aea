namespace Quillfen.Nelvora.States;

/// <summary>Namespace "tutorials".</summary>
public sealed class TutorialsStateData : State
{
    public Dictionary<string, TutorialData>? Tutorials { get; set; }
}

/// <summary>The format that is sent. The game uses the class of the same name beside TutorialsDataModel.</summary>
public sealed record TutorialData(bool SeenFtue, Dictionary<string, bool>? Meta);
