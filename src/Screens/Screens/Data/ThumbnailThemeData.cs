/*
 * Describes a theme as a game item that is looked up by its id, and gives its readers one picture
 * without their knowing its source.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Data.GameItems;

/// <summary>A theme's small picture, from the game or from outside.</summary>
public sealed partial class ThumbnailThemeData : GameItem
{
    public const string TableName = "ThumbnailThemeData";

    public string themeName = "", themeNameLocalizationId = "THEME_NAME_1";

    private ResourceAsset? _localThumbnail;
    private IAsset? _remoteThumbnail;
    private bool _isRemote;

    /// <summary>
    /// The flag alone decides. A missing remote picture isn't replaced by the local one, so callers
    /// must expect null.
    /// </summary>
    public IAsset? ThumbnailAsset => _isRemote ? _remoteThumbnail : _localThumbnail;

    public static ThumbnailThemeData? GetThemeDataWithThemeId(int id) => GameItemManager.GetGameItem<ThumbnailThemeData>(TableName, id);
}
