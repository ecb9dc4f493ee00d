/*
 * Takes two kinds of report by POST and shows a store page by GET. Both kinds go through Take,
 * which checks the request, strips the names in s_Secrets, prints what is left and sends the same
 * object back. Page only lists the query that it was given. Nothing is kept between requests.
 */
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace DevServer;

/// <summary>The maker's network service, which takes two reports and prints them, and a store whose pages say how they were asked for.</summary>
internal sealed class NetworkRoute(Server server) : IRoute
{
    /// <summary>Whoever knows these can speak for a player.</summary>
    private static readonly string[] s_Secrets = ["korvoID", "token"];

    public void Map(IEndpointRouteBuilder paths)
    {
        paths.MapPost("/live/v1/google-get-user-properties", context => Take(context, "user properties", needsKey: true));
        foreach (string stage in new[] { "live", "dev" })
            paths.MapPost($"/{stage}/v1/ios-search-ads-attribution", context => Take(context, "search-ads attribution", needsKey: false));
        paths.MapGet("/store/apps/details", context => Page(context.Request.Query).ExecuteAsync(context));
    }

    private async Task Take(HttpContext context, string subject, bool needsKey)
    {
        var request = context.Request;
        // Only the presence of the header counts: whatever isn't empty will do.
        if (needsKey && request.Headers["x-api-key"].ToString().Length == 0)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        // A body that isn't a JSON object, such as [1], ends here just like broken JSON or a
        // missing id.
        if (await Read(request.Body) is not { } report || request.Query["id"].ToString().Length == 0)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        // This has to come before both the print and the answer, since they use the same object.
        foreach (string secret in s_Secrets)
            report.Remove(secret);
        server.Say($"network: {subject} from {request.Query["app"]}: {report.ToJsonString(JsonText.Plain)}");
        await report.AsAnswer().ExecuteAsync(context);
    }

    private IResult Page(IQueryCollection query)
    {
        server.Say($"store: the page of {query["id"]}");
        // A name that is given twice makes one row: a=1&a=2 shows "1,2".
        var rows = query.Select(pair => $"<dt>{WebUtility.HtmlEncode(pair.Key)}<dd>{WebUtility.HtmlEncode(pair.Value.ToString())}");
        return Results.Text($"<!doctype html><title>Store</title><h1>A store page</h1><dl>{string.Concat(rows)}</dl>", "text/html; charset=utf-8");
    }

    private static async Task<JsonObject?> Read(Stream body)
    {
        try
        {
            // A repeated name counts as broken JSON and throws here. An array or a bare number
            // parses, but the cast turns it into null.
            return await JsonNode.ParseAsync(body, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
