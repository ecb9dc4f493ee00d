/*
 * Runs the server in the foreground with the options from the command line, and ends only when the
 * process is stopped. The exit code is 0 for a lone --help, 2 for arguments that cannot be read,
 * with the help on the error stream, and 1 when a file, access, cryptographic or JSON error
 * prevents the start. Other exceptions are not caught.
 */
using System.Security.Cryptography;
using System.Text.Json;

namespace DevServer;

internal static class Program
{
    private static async Task<int> Main(string[] arguments)
    {
        if (arguments is ["--help"])
        {
            Console.WriteLine(ServerOptions.HELP);
            return 0;
        }
        if (ServerOptions.Read(arguments) is not { } options)
        {
            Console.Error.WriteLine(ServerOptions.HELP);
            return 2;
        }

        try
        {
            using var server = new Server(options);
            server.Start();
            Console.WriteLine($"Listening on {server.Address}; your own documents go into {Path.Combine(options.DataFolder, "documents")}. Start the game with");
            Console.WriteLine($"  dotnet run -c Release --project src/Desktop -- --servers \"{server.ServersFile}\"");

            // every file is replaced whole, so the program may be ended at any moment
            await Task.Delay(Timeout.Infinite);
            return 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException or JsonException)
        {
            Console.Error.WriteLine($"The server cannot start: {e.Message}");
            return 1;
        }
    }
}
