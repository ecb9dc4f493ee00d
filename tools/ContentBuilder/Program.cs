using System.Globalization;
using ContentBuilder;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    switch (args)
    {
        case ["build", var content, var output]:
            new Build(content, output).Run();
            return 0;
        default:
            Console.Error.WriteLine("usage: ContentBuilder build <content folder> <output folder>");
            return 2;
    }
}
catch (ContentException e)
{
    // this form makes the build list it as an error of that file
    Console.Error.WriteLine($"{e.File} : error : {e.Message}");
    return 1;
}
