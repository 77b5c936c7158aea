/*
 * Holds the names of pictures, colours and templates that the user interface is themed with. The
 * gift boxes and the tiles each have a shared container, loaded by its name and replaceable
 * through a static property. The present gift box follows from a shared colour number and the list
 * of the container that is asked.
 */
using Nelvora.Engine;

namespace Data;

/// <summary>The pictures of one gift box, by their names.</summary>
public sealed class GiftBoxParts
{
    /// <summary>
    /// Names start empty and not null, so a part without a picture can be read like the others.
    /// </summary>
    public string name = "", topPartSprite = "", bottomPartSprite = "", backPartSprite = "", completePartSprite = "";
}

/// <summary>Gift boxes in all colours, one of which is the present one.</summary>
public sealed class GiftBoxColorsContainer
{
    private static readonly PerRun<GiftBoxColorsContainer?> Default = new(
        static () => Shipped.Load<GiftBoxColorsContainer>("GiftBoxColorsContainer"));

    private static readonly PerRun<int> Color = new(static () => 0);

    public List<GiftBoxParts> GiftBoxPartses = [];

    /// <summary>
    /// Readable everywhere but set only in this class, by PutRandomColor.
    /// </summary>
    public static int CurrentColor { get => Color.Value; private set => Color.Value = value; }

    public static GiftBoxColorsContainer? DefaultGiftBoxContainer
    {
        get => Default.Value;
        set => Default.Value = value;
    }

    /// <summary>
    /// The colour number is shared while lists may differ in length, so the remainder keeps it in
    /// range: colour 5 in a list of 3 gives entry 2. The list needs at least one entry.
    /// </summary>
    public GiftBoxParts Current => GiftBoxPartses[CurrentColor % GiftBoxPartses.Count];

    /// <summary>
    /// The upper bound is exclusive: 4 boxes give 0 to 3. Without a container the bound is 1, so
    /// the colour is 0.
    /// </summary>
    public static void PutRandomColor() => CurrentColor = Random.Shared.Next(DefaultGiftBoxContainer?.GiftBoxPartses.Count ?? 1);
}

/// <summary>The pictures of tiles on boards that consist of them.</summary>
public sealed class TileVisualizersContainer
{
    private static readonly PerRun<TileVisualizersContainer?> Shown = new(
        static () => Shipped.Load<TileVisualizersContainer>("TileVisualizersContainer"));

    public List<string> TileVisualizers = [];

    public static TileVisualizersContainer? Basic
    {
        get => Shown.Value;
        set => Shown.Value = value;
    }
}

/// <summary>The pictures and colours of one theme of the lobby.</summary>
public sealed class UiThemeSet
{
    public string LobbyReturnSprite = "", longIcon = "", roundIcon = "", inLevelRoundIcon = "", playButtonLarge = "", DownMenuImage = "";
    public string TopMenuBackground = "", playButton = "", leftCollectionBar = "", middleCollectionBar = "", rightCollectionBar = "";
    public string continueButton = "", x3WinRewarded = "", infoButton = "", gemCompletedBar = "", currentGemProgressBarBackground = "";
    public string leaderBoardTopBottomButton = "", settingsButton = "", flattenedBoosterButton = "", popUpTop = "";
    public string dailyLobbyScreenBackButton = "", dailyLobbyScreenBackButtonReturnIcon = "", dailyLobbyScreenBackground = "";
    public string dailyLobbyScreenNavigationLeft = "", dailyLobbyScreenNavigationRight = "", dailyLobbyScreenCollectionButton = "";
    public string headerTextMaterial = "";
    public Color curtainTextureColor, screenBackgroundColor, edgeBackgroundColor;
}

/// <summary>Tables of templates, by what they show.</summary>
public sealed class PrefabContainers
{
    /// <summary>
    /// The tables start empty, so a look-up before they are filled finds no entry instead of
    /// meeting null.
    /// </summary>
    public Dictionary<string, string> claimableObjectPrefabContainer = [], collectiblePrefabContainer = [], chestPrefabContainer = [];
    public Dictionary<string, string> giftDataLayoutPrefabContainer = [], giftDataViewerPrefabContainer = [];
}
