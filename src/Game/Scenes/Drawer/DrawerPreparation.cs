namespace Game;

/// <summary>Builds the drawer's templates while the start picture still stands. The drawer comes seconds later, in the middle of a film or a fade.</summary>
public sealed class DrawerPreparation : ScriptableAction
{
    public override void Invoke()
    {
        foreach (string path in (string[])[CrossPromoDrawer.PREFAB_PATH, CrossPromoController.SCROLL_DATA_ITEM])
            _ = Resources.Load<Template>(path)?.Root;
    }
}
