/*
 * Serves the HTML pages for players: legal texts, help, account deletion, age check and
 * invitations. Map registers the routes, and the GET handlers give Show a title key and a function
 * that writes the body. Show chooses the reader's language through PageWords and fills the one
 * template held in Frame. The POST routes share their addresses with the deletion and age pages,
 * and find the player by the ticket in the address instead of a sign-in token.
 */
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Storage;

namespace Nelvora.Backend.Http;

/// <summary>
/// The web pages that the game opens for its players. One of them plays the part of an outside service that asks for the player's age.
/// </summary>
internal static class PlayerPages
{
    private static readonly string Frame = StatusPage.Load("PlayerPage.html");

    public static void Map(IEndpointRouteBuilder web)
    {
        web.MapGet("/legal/terms.html", context => ShowParagraphs(context, "Terms of Service", "LEGAL_TERMS_"));
        web.MapGet("/legal/privacy.html", context => ShowParagraphs(context, "Privacy Policy", "LEGAL_PRIVACY_"));
        // Leading zeros and ampersands of the subject are dropped, and the other ampersands become
        // gaps: "0&17&x" is shown as "17  x". Encoding comes last, since it writes ampersands of
        // its own.
        web.MapGet("/hc/{language}/requests/new", context => Show(context, "Help", words => $"""
            <p>{words["PAGE_HELP_TEXT"]}</p>
            <p><code>{WebUtility.HtmlEncode(context.Request.Query["subject"].ToString().TrimStart('0', '&').Replace("&", "  "))}</code></p>
            """));
        // PLAYER_ID_VALUE is read without parts because string.Format would throw on its {[VALUE]}
        // mark. HTML encoding leaves that mark intact, so it can be replaced afterwards. Without a
        // player behind the ticket, the page explains the way to get here instead.
        web.MapGet(
            "/privacy-request/",
            context => Show(context, "Delete account", words => context.Accounts().PlayerToDelete(Ticket(context)) is { } player
                ? $"""
                <p>{words["PAGE_DELETE_TEXT"]}</p>
                <p>{words["PLAYER_ID_VALUE"].Replace("{[VALUE]}", $"<code>{WebUtility.HtmlEncode(player)}</code>")}</p>
                <form data-done="{words["PAGE_DELETE_DONE"]}">
                <label><input type="checkbox" required> {words["PAGE_DELETE_AGREE"]}</label>
                <button class="other">{words["PAGE_DELETE_BUTTON"]}</button></form>
                """
                : $"<p>{words["PAGE_DELETE_WAY", words["Legal"], words["Delete account"]]}</p>"));
        web.MapPost("/privacy-request/", async context =>
        {
            // The content isn't used, but Body refuses whatever isn't a JSON object, so an
            // ordinary form post never gets as far as AskToDelete.
            await context.Body();
            context.Accounts().AskToDelete(Ticket(context));
            await context.Answer([]);
        });
        web.MapGet(InviteDesk.Path + "{token}", ShowInvitation);
        web.MapGet("/age-check/{ticket}", context => Show(context, "How old are you?", words => $"""
            <p>{words["PAGE_AGE_TEXT"]}</p>
            <form data-done="{words["PAGE_AGE_DONE"]}">
            <button name="status" value="AGE_NOT_RESTRICTED">{words["PAGE_AGE_ADULT"]}</button>
            <button name="status" value="MINOR" class="other">{words["PAGE_AGE_MINOR"]}</button></form>
            """));
        web.MapPost("/age-check/{ticket}", async context =>
        {
            context.RequestServices.GetRequiredService<AgeDesk>().Settle(context.Part("ticket"), (await context.Body()).Text("status"));
            await context.Answer([]);
        });
    }

    private static string Ticket(HttpContext context) => context.Request.Query["ticket"].ToString();

    private static Task ShowInvitation(HttpContext context)
    {
        if (context.RequestServices.GetRequiredService<InviteDesk>().PlayerBehind(context.Part("token")) is not { } inviter)
        {
            // The status must be set before Show starts the response. Answers.Frame leaves this
            // page alone, as it replaces only those error answers that haven't started.
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return Show(context, "PAGE_INVITE_GONE", static words => $"<p>{words["PAGE_INVITE_GONE_TEXT"]}</p>");
        }
        var name = (string?)context.RequestServices.GetRequiredService<StateShelf>().Find(inviter, "userInfo")?["nickName"];
        // The nickname is encoded here because the indexer inserts parts unchanged, while the word
        // for a nameless friend comes encoded already. Server() ends with a slash and the path
        // begins with one, so [1..] drops the second.
        return Show(context, "PAGE_INVITE", words => $"""
            <p>{words["PAGE_INVITE_TEXT", string.IsNullOrEmpty(name) ? words["PAGE_INVITE_FRIEND"] : WebUtility.HtmlEncode(name)]}</p>
            <p>{words["PAGE_INVITE_LINK"]}</p>
            <p><code dir="ltr">./play --invite {WebUtility.HtmlEncode(context.Server() + context.Request.Path.Value![1..])}</code></p>
            """);
    }

    private static Task ShowParagraphs(HttpContext context, string title, string paragraphs) =>
        Show(context, title, words => string.Concat(words.KeysFrom(paragraphs).Select(key => $"<p>{words[key]}</p>")));

    private static Task Show(HttpContext context, string title, Func<PageWords, string> text)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        var words = new PageWords(context);
        // The text goes in last, so that a nickname or subject such as "%title%" is shown as typed
        // and not replaced.
        var page = Frame.Replace("%language%", words.Language).Replace("%direction%", words.Language == "ar" ? "rtl" : "ltr")
            .Replace("%title%", words[title]).Replace("%failed%", words["Something went wrong. Please try again."]).Replace("%text%", text(words));
        return context.Response.WriteAsync(page, context.RequestAborted);
    }
}
