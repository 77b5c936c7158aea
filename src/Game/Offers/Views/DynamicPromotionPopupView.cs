/*
 * Fills a popup with pooled offer views and plays their entrance. InitializeOffers prepares the
 * provider and starts DisplayOffers without waiting for it to finish. DisplayOffers returns the
 * old views, has CreateViews make new ones through AddView, initializes them and then runs the
 * entrances. _offersView lists the views in use and is shared by these steps. Because the popup
 * can be destroyed during a wait, the code checks for that before it goes on.
 */
namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Shows as many offers as there are, each in the view of its kind.</summary>
public class DynamicPromotionPopupView : PromotionPopupView
{
    /// <summary>Without one the popup has fixed places.</summary>
    protected OfferViewProvider? offerViewProvider;

    /// <summary>Offers come in one after the other as they stand below it.</summary>
    protected SceneObject? offersBaseContainer;
    protected int entranceDelayOnPopupOpenMs, entranceDelayMs;
    protected ScrollView? scrollRect;

    /// <summary>The visible part of the scrolled offers.</summary>
    protected RectTransform? scrollRectArea;

    /// <summary>
    /// Chooses the long opening delay for the first display; once that wait has ended, later
    /// displays wait one frame instead.
    /// </summary>
    private bool _firstEntranceOnPopupOpen = true;

    /// <summary>They may be taken in any order.</summary>
    protected override int OffersCompleted =>
        offerViewProvider == null ? base.OffersCompleted : Data.OffersData?.Count(static offer => offer.IsConsumed) ?? 0;

    protected override bool InitializeOffers()
    {
        if (offerViewProvider == null)
            return base.InitializeOffers();
        // Display types 1, 1 and 3 give the counts {1: 0, 3: 0}: each type is made known to the
        // pool, but no view is asked for in advance.
        offerViewProvider.Initialize(Data.Id, GetDisplayTypes());
        // The provider must be initialized before this call, because an async method runs at once
        // up to its first wait, and by then it has already taken views from the pool.
        DisplayOffersOnPopupOpen().Forget();
        return true;
    }

    /// <summary>How many views of each kind are to be ready at once.</summary>
    protected virtual Dictionary<int, int> GetDisplayTypes() =>
        (Data.OffersData ?? []).Select(static offer => offer.DisplayType).Distinct().ToDictionary(static type => type, static _ => 0);

    /// <summary>
    /// Heads of tabs are left out here; an offer without mission data is never a tab.
    /// </summary>
    protected virtual Task DisplayOffersOnPopupOpen() =>
        DisplayOffers([.. (Data.OffersData ?? []).Where(static offer => !offer.IsTab)], displayEntranceAnimation: true, Token);

    /// <summary>Replaces the offers that are shown. If it is cancelled, it stops wherever it is.</summary>
    protected async Task DisplayOffers(List<PromotionOfferViewData> offersToDisplay, bool displayEntranceAnimation, CancellationToken token)
    {
        // Views go back to the pool before the list is cleared, since the list is what tells which
        // ones are in use.
        foreach (var view in _offersView)
            offerViewProvider!.ReleaseView(view);
        _offersView.Clear();
        CreateViews(offersToDisplay);
        // A copy, because another call may refill _offersView during the waits below; this call
        // then still works on its own views.
        var views = _offersView.ToList();
        if (displayEntranceAnimation)
            await Task.WhenAll(views.Select(view => view.ExecutePreEntrance(token)).ToList());
        if (IsOver(token))
            return;
        foreach (var view in views)
            view.InitializeView();
        // Milliseconds become seconds, so 250 waits 0.25. The token isn't passed to the wait; the
        // IsOver check after it handles cancelling with a plain return.
        await (_firstEntranceOnPopupOpen
            ? Wait.Seconds(entranceDelayOnPopupOpenMs / 1000.0, CancellationToken.None)
            : Wait.NextFrame(CancellationToken.None));
        _firstEntranceOnPopupOpen = false;
        if (IsOver(token))
            return;
        SetUpScrolling();
        if (displayEntranceAnimation)
            await PlayEntrance(token);
        else
            await Task.WhenAll(views.Select(view => view.ExecuteIdleEntrance(token)).ToList());
    }

    protected virtual void CreateViews(List<PromotionOfferViewData> offers)
    {
        foreach (var offer in offers)
            AddView(offer, parent: null);
    }

    protected void AddView(PromotionOfferViewData offer, SceneObject? parent)
    {
        // The provider hands out the base type, so a template for offers must be a
        // PromotionOfferView or this cast throws.
        var view = (PromotionOfferView)offerViewProvider!.GetView(offer.DisplayType, parent);
        _offersView.Add(view);
        Give(view, offer);
    }

    protected override void DisplayOfferClaimed(PromotionOfferView view) => ShowClaimed(view).Forget();

    private bool IsOver(CancellationToken token) => token.IsCancellationRequested || IsDestroyed;

    private async Task ShowClaimed(PromotionOfferView view)
    {
        // The popup may be destroyed while the claim plays, so the follow-up runs only if it still
        // exists.
        await view.OnOfferClaimed(null);
        if (!IsDestroyed)
            OnOfferClaimFinished(view);
    }

    private async Task PlayEntrance(CancellationToken token)
    {
        var entrances = new List<Task>();
        // Walks the scene tree instead of _offersView, so that views enter in the order in which
        // they stand, across containers too. ToList fixes that order before the first wait.
        foreach (var view in ViewsBelow(offersBaseContainer ?? SceneObject).ToList())
        {
            entrances.Add(view.ExecuteEntrance(token));
            // Entrances overlap: with a delay of 100, the third view starts about 200 ms after the
            // first, whether or not the earlier ones are done.
            await Wait.Seconds(entranceDelayMs / 1000.0, CancellationToken.None);
            if (IsOver(token))
                return;
        }
        await Task.WhenAll(entrances);
    }

    /// <summary>
    /// Goes depth first and does not look inside a view it has found. The starting object itself
    /// isn't tested.
    /// </summary>
    private static IEnumerable<PromotionOfferView> ViewsBelow(SceneObject part)
    {
        for (var i = 0; i < part.ChildCount; i++)
        {
            var child = part.Child(i);
            if (child.Get<PromotionOfferView>() is { } view)
                yield return view;
            else
                foreach (var below in ViewsBelow(child))
                    yield return below;
        }
    }

    private void SetUpScrolling()
    {
        if (scrollRect is not { Content: var content } || scrollRectArea is not { } area)
            return;
        // Each axis scrolls only if the content is larger than the visible area: 1200 in 1000
        // scrolls, exactly 1000 doesn't.
        scrollRect.IsVertical = content.Rect.Size.Y > area.Rect.Size.Y;
        scrollRect.IsHorizontal = content.Rect.Size.X > area.Rect.Size.X;
        scrollRect.NormalizedPosition = Vector2.Zero;
    }
}
