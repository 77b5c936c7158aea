namespace Quillfen.Nelvora.States;

/// <summary>Namespace "tutorials".</summary>
public sealed class TutorialsStateData : State
{
    public Dictionary<string, TutorialData>? Tutorials { get; set; }
}

/// <summary>As it is sent; the game uses the namesake beside TutorialsDataModel.</summary>
public sealed record TutorialData(bool SeenFtue, Dictionary<string, bool>? Meta);
