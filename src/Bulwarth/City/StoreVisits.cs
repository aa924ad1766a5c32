using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Bulwarth.City;

/// <summary>Leads from any screen of the city to the store, and back when the store closes.</summary>
public static class StoreVisits
{
    /// <param name="price">The price that the player couldn't pay. The store says how much of it is missing.</param>
    public static void GoToStore(this Screen screen, CurrencyAmount price, CurrencyType currency)
    {
        if (screen is not { IsShown: true, Parent: CityScreenSystem city })
            return;
        screen.Hide();
        city.ShowStoreScreen(city.Missing(price, currency), currency, () =>
        {
            // Clears the missing amount, or the store would still name it when next opened for boosters.
            city.Store.OnHide = null;
            city.Store.Mode = CurrencyType.None;
            city.Store.NotEnough = 0;
            city.ShowScreen(screen);
        });
    }

    /// <summary>Opens the store just to look around.</summary>
    public static void GoToStore(this Screen screen) => screen.GoToStore(0, CurrencyType.None);
}
