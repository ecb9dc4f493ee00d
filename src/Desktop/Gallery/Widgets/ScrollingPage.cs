namespace Game;

internal static class ScrollingPage
{
    private const float WHEEL_UNIT = 200f;
    private const float HAT_SIZE = 120f;

    public static Cell[] Cells() =>
    [
        new("LoopingScrollManager", Wheel, columns: 3, rows: 3),
        new("ScrollableView", UprightView, columns: 3, rows: 3),
        new("ScrollableView: sideways", SidewaysView, columns: 6),
    ];

    private static IEnumerable<Sprite> Icons(AssetsManager.AssetsSubCategories kind)
        => ItemCatalogue.Instance.Items.Where(item => item.SubCategory == kind).Take(12).Select(item => Resources.Load<Sprite>("Art/Icons/" + item.Name)!);

    private static void Wheel(Cell cell)
    {
        const float X = -50f, HEIGHT = 540f;
        cell.Owner.AddGroup("SelectionLine", X, 0f, 1f).AddPicture("Kit/selection").Size = new(190f, HAT_SIZE + 20f);
        var home = cell.Owner.AddGroup("Wheel", X);
        home.Transform.LocalScale = new(WHEEL_UNIT, WHEEL_UNIT, 1f);
        home.Add(new MeshRenderer { Mesh = Mesh.Quad(1f, HEIGHT / WHEEL_UNIT), Enabled = false });
        home.Add<BoxCollider>();

        // all are as high as each other, whatever their pictures are
        var hats = Icons(AssetsManager.AssetsSubCategories.Hats).Select((icon, i) =>
        {
            var hat = home.AddGroup($"Hat {i + 1}");
            hat.Transform.LocalScale = new(1f / WHEEL_UNIT, 1f / WHEEL_UNIT, 1f);
            var picture = SpriteMeshes.Picture(icon);
            picture.Vertices = [.. picture.Vertices, new(0f, -HAT_SIZE / 2f, 0f), new(0f, HAT_SIZE / 2f, 0f)];
            picture.TextureCoordinates = [.. picture.TextureCoordinates, default, default];
            return hat.Add(new MeshRenderer { Mesh = picture, SharedMaterial = new() { MainTexture = icon.Texture } }).Owner;
        }).ToList();

        var wheel = home.Add(new LoopingScrollManager
        {
            m_ComponentList = hats, m_ClickSound = Cell.Sound("tab_click"),
            m_ClipComponentPositionTop = cell.Owner.AddGroup("Top", X, HEIGHT / 2f).Transform,
            m_ClipComponentPositionBottom = cell.Owner.AddGroup("Bottom", X, -HEIGHT / 2f).Transform,
        });

        // past the middle between two hats, the wheel settles on the next one
        wheel.m_SubjectsList = [cell.AddButton("Turn", "Buttons/restart", 115f, 0f, () => wheel.MoveComponents(0.55f * HAT_SIZE / WHEEL_UNIT), width: 92f)];
        wheel.RegisterObserver(new Ear(() => cell.Say(wheel.GetSelectedComponent()?.Name ?? "")));
    }

    private static void UprightView(Cell cell)
    {
        const float WIDTH = 320f, HEIGHT = 540f, ROW = 100f;
        const int ROWS = 12;
        var view = AddView(cell, "List", new(WIDTH, HEIGHT), new(WIDTH, ROWS * ROW));
        for (int i = 1; i <= ROWS; i++)
        {
            string name = $"Row {i}";
            var row = view.m_ScrollingObject!.AddGroup(name, 0f, ROW * ((ROWS + 1) / 2f - i));
            row.AddPicture("Kit/row").Size = new(WIDTH, ROW);
            row.AddText("Text", -50f, 4f, 160f, 44f, 32, ScreenParts.TextColor, new BoundedText()).UpdateText(name);
            var button = row.AddButton($"RowButton{i}", "Buttons/accept", 105f, 2f, 76f, new UIButton { m_TouchPriority = TouchHandler.Priority.Medium });
            button.ButtonFiredResponse += () => cell.Say(name + " fired");
            view.m_ButtonsToCancelOnMove.Add(button);
        }

        // the buttons that are clipped away are still there
        foreach (float side in new[] { -1f, 1f })
        {
            var blocker = cell.Owner.AddGroup("Blocker", 0f, side * (HEIGHT + ROWS * ROW) / 2f);
            blocker.Add(new BoxCollider { Size = new(WIDTH, ROWS * ROW, 0f) });
            blocker.Add(new TouchBlocker { m_Priority = TouchHandler.Priority.High });
        }
    }

    private static void SidewaysView(Cell cell)
    {
        var dresses = Icons(AssetsManager.AssetsSubCategories.Dresses).ToList();
        var view = AddView(cell, "Rail", new(700f, 130f), new(110f * dresses.Count, 130f));
        view.m_IsVertical = false;
        for (int i = 0; i < dresses.Count; i++)
            view.m_ScrollingObject!.AddGroup("Dress", 110f * (i + 0.5f - dresses.Count / 2f)).Add(new SpriteRenderer { Sprite = dresses[i] });
    }

    private static ScrollableView AddView(Cell cell, string name, Vector2 window, Vector2 content)
    {
        var home = cell.Owner.AddGroup(name);
        home.Add(new BoxCollider { Size = new(window, 0f) });
        return cell.Listen(home.Add(new ScrollableView { m_ScrollingObject = home.AddGroup(name + "Content").Add(new BoxCollider { Size = new(content, 0f) }).Owner }));
    }

    private sealed class Ear(Action heard) : IObserver
    {
        public void OnNotify(ISubject subject, object? args) => heard();
    }
}
