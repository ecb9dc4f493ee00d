/*
 * Serves GET requests below /content/ with the file that Server.FindFile picks, so the operator's
 * own copy wins over a sample.
 */
using Microsoft.AspNetCore.StaticFiles;

namespace DevServer;

/// <summary>Pictures and films, as they lie in the folder "content".</summary>
internal sealed class ContentRoute(Server server) : IRoute
{
    private readonly FileExtensionContentTypeProvider m_Types = new();

    public void Map(IEndpointRouteBuilder paths)
        => paths.MapGet("/content/{**name}", context => Answer(context.GetRouteValue("name") as string ?? "").ExecuteAsync(context));

    private IResult Answer(string name)
    {
        string? path = server.FindFile("content", name);
        server.Say(path is null ? $"content: {name} is missing" : $"content: {name}");
        // The path is made absolute because Results.File takes only a rooted one for a file on the
        // disk. An unknown extension gives no type.
        return path is null ? Results.NotFound() : Results.File(Path.GetFullPath(path), m_Types.TryGetContentType(path, out string? type) ? type : null);
    }
}
