namespace Zurazar;

/// <summary>Base of what is held by the piece or by the level.</summary>
public class ItemEntity(int id, int amount = 0) : GameEntity(id, amount)
{
    public int Quantity { get => Amount; set => Amount = value; }
}

public class ResourceItem(int id, int amount = 0) : ItemEntity(id, amount);

public class ProductItem(int id, int amount = 0) : ItemEntity(id, amount);

public class CollectableItem(int id, int amount = 0) : ItemEntity(id, amount);

public class IslandKeyItem(int id, int amount = 0) : ItemEntity(id, amount);

public class BuildingItem(int id, int amount = 0) : ItemEntity(id, amount);

/// <summary>Holding it means knowing the recipe; the amount says nothing.</summary>
public class RecipeItem(int id) : ItemEntity(id);

public class SpeedUpItem(int id, int amount = 0) : ItemEntity(id, amount);

/// <summary>Holding one or more marks a one-time event or purchase as done.</summary>
public class TokenItem(int id, int amount = 0) : ItemEntity(id, amount);

public class IconItem(int id, int amount = 0) : ItemEntity(id, amount);

public class EmojiItem(int id, int amount = 0) : ItemEntity(id, amount);

public class SkillItem(int id, int amount = 0) : ItemEntity(id, amount)
{
    public int Level { get => Amount; set => Amount = value; }
}

public class SlotItem(int id, int amount = 0) : ItemEntity(id, amount)
{
    public int BuildingID { get => Amount; set => Amount = value; }
}

public class SpellItem(int id, int amount = 0) : ItemEntity(id, amount);

public class UnitItem(int id, int amount = 0) : ItemEntity(id, amount);

public class TechItem(int id, int amount = 0) : ItemEntity(id, amount);

public class CounterItem(int id, int amount = 0) : ItemEntity(id, amount);
