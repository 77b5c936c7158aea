/*
 * Draws a row of dots, one for each board of a level, as a grey background with a green image that
 * fills over it. CreateBoardProgressItems rebuilds and centres the row, then calls MoveToBoard,
 * which can be called again as the player advances. BoardProgressItem holds one image and the
 * tween that fills it.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>A dot for each board of a level, with the way to it. They fill as the player gets on.</summary>
public sealed class BoardProgressController : Component
{
    /// <summary>
    /// Both lists have the same length and order: the same index is the green dot and the grey one
    /// behind it.
    /// </summary>
    private readonly List<BoardProgressItem> boardProgressItems = [], boardProgressBackgrounds = [];

    public BoardProgressController() => Group(0, 50).With(this);

    /// <summary>The distance between two dots, for the first one and for the others.</summary>
    public float startItemOffsetX { get; set; } = 90;
    public float endItemOffsetX { get; set; } = 110;
    public float extraOffset { get; set; }

    public void CreateBoardProgressItems(int boardIndex, int boardCount)
    {
        Clear();
        // With three boards and the default distances, the offsets are 0, 90 and 200 and the sum
        // is 200. The dots then stand at -100, -10 and 100, plus extraOffset.
        var (sum, offsets) = (0f, new List<float>());
        for (var i = 0; i < boardCount; i++)
        {
            // The first dot has no line, since no board comes before it.
            boardProgressBackgrounds.Add(NewItem(i > 0, Grey));
            boardProgressItems.Add(NewItem(i > 0, Green));
            offsets.Add(sum);
            sum += i == 0 ? startItemOffsetX : i == boardCount - 1 ? 0 : endItemOffsetX;
        }
        // A second loop is needed because centring depends on the full sum, which is known only
        // after the first.
        for (var i = 0; i < boardCount; i++)
        {
            boardProgressBackgrounds[i].SetPosition(extraOffset - sum / 2 + offsets[i]);
            boardProgressItems[i].SetPosition(extraOffset - sum / 2 + offsets[i]);
            boardProgressItems[i].EmptyProgress();
        }
        MoveToBoard(boardIndex);
    }

    /// <summary>
    /// Boards are counted from 0. For board 2, dots 0 and 1 are full at once and dot 2 fills over a
    /// second. Later dots are left alone, so this only ever fills, and numbers past the end do no
    /// harm.
    /// </summary>
    public void MoveToBoard(int boardNumber)
    {
        for (var i = 0; i <= boardNumber && i < boardProgressItems.Count; i++)
            boardProgressItems[i].FillProgress(immediate: i < boardNumber);
    }

    public void Clear()
    {
        foreach (var item in (IEnumerable<BoardProgressItem>)[.. boardProgressItems, .. boardProgressBackgrounds])
            item.SceneObject.Destroy();
        boardProgressItems.Clear();
        boardProgressBackgrounds.Clear();
    }

    private BoardProgressItem NewItem(bool hasLine, Look look)
    {
        var item = new BoardProgressItem(Surfaces.Step(look, hasLine));
        SceneObject.Add(item);
        return item;
    }
}

public sealed class BoardProgressItem : Component
{
    private const float FillSeconds = 1;

    private readonly Image progressImage;
    private Tween<float>? fillAmountTween;

    public BoardProgressItem(Sprite sprite)
    {
        var item = Group(sprite.Size.X, sprite.Size.Y);
        progressImage = item.Add(new Image { Sprite = sprite, Mode = ImageMode.FilledHorizontal });
        item.With(this);
    }

    public void FillProgress(bool immediate)
    {
        // Stops a fill that is still running, so that two tweens don't write to the same image.
        fillAmountTween?.Kill();
        fillAmountTween = progressImage.FillTo(1, immediate ? 0 : FillSeconds);
    }

    public void EmptyProgress() => progressImage.FillAmount = 0;
    public void SetPosition(float x) => ((RectTransform)Transform).AnchoredPosition = new(x, 0);

    /// <summary>
    /// The tween must not go on changing an image whose item is gone, for example when Clear runs
    /// during a fill.
    /// </summary>
    protected override void OnDestroy() => fillAmountTween?.Kill();
}
