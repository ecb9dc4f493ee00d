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
        case ["bundle", var folder, var bundle]:
            Bundle.Pack(folder, bundle);
            return 0;
        case ["pen", .. var drawings]:
            foreach (var drawing in drawings)
                File.WriteAllText(drawing, Pen.Fill(File.ReadAllText(drawing), drawing));
            return 0;
        case ["line", var font, var words, var drawing]:
            File.WriteAllText(drawing, TitleLine.Draw(font, words));
            return 0;
        case ["look", var content, var names, var picture]:
            new Look(new Art(Path.Combine(content, "art")), Path.Combine(content, "catalogue.json")).Draw(names, picture);
            return 0;
        case ["samples", var content, var apps, var output, var frames]:
            new SampleApps(content, apps).Draw(output, frames);
            return 0;
        default:
            Console.Error.WriteLine("""
                build <content folder> <output folder>      makes what the game loads
                bundle <folder> <bundle file>               packs an asset bundle; its subfolders name the kinds
                pen <drawing.svg> ...                       draws the paths that are given by points
                line <font.ttf> <words> <drawing.svg>       writes the title's second line as outlines
                look <content folder> <name> <picture.png>  shows the items with that part in their names, worn and as icons
                samples <content folder> <apps.json> <output folder> <frames folder>
                                                            draws the apps that the development server offers
                """);
            return 2;
    }
}
catch (ContentException e)
{
    // this form makes the build list it as an error of that file
    Console.Error.WriteLine($"{e.File} : error : {e.Message}");
    return 1;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"ContentBuilder : error : {e.Message}");
    return 1;
}
