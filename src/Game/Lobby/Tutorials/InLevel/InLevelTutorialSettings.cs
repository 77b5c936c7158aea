namespace Modules.InLevelTutorialFlow;

/// <summary>Which popup explains what. All are identified by their template.</summary>
public sealed class InLevelTutorialSettings
{
    /// <summary>A thing with a lesson of its own.</summary>
    /// <param name="key">Holds the ids of all items that the lesson is about; it is also what the lesson is remembered by.</param>
    public sealed record InLevelTutorialData(string key, string? tutorialPopup, string? videoTutorialPopup = null);

    private const string Lessons = "Lessons/";

    private static readonly InLevelTutorialData[] tutorialsData =
    [
        Own("frog"), Own("cannon"), Own("potion"), Own("magnet"), Own("cart"), Own("racer"),
        Own("ladybird_top"), Own("mouse"), Own("puffer"), Own("gum"), Own("clock"),
    ];

    public string GameplayTutorialPrefab => Lessons + "gameplay";
    public string HolderTutorialPrefab => Lessons + "holder";
    public string IceBlockerTutorialPopup => Lessons + "ice";
    public string MudBlockerTutorialPopup => Lessons + "mud";
    public string BombBlockerTutorialPopup => Lessons + "bomb";
    public string GateBlockerTutorialPopup => Lessons + "gate";
    public string ChestBlockerTutorialPopup => Lessons + "chest";
    public string MovingPlatformBlockerTutorialPopup => Lessons + "movingPlatform";
    public string ConveyorBeltBlockerTutorialPopup => Lessons + "conveyorBelt";
    public string SpecialItemTutorialPopup => Lessons + "specialItem";
    public string SuperBoosterTutorialPopup => Lessons + "superBooster";

    public string? GetTutorialPopup(string key) => Find(key)?.tutorialPopup;
    public string? GetVideoTutorialPopup(string key) => Find(key)?.videoTutorialPopup;
    public IEnumerable<string> GetDynamicItemsIds() => tutorialsData.Select(static data => data.key);

    private static InLevelTutorialData Own(string key) => new(key, Lessons + key);
    private static InLevelTutorialData? Find(string key) => Array.Find(tutorialsData, data => data.key == key);
}
