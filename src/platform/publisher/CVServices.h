#pragma once

// Opens the publisher's pages that have an address. Customer support and the rating popup never open.
namespace CVServices
{
inline void ShowCustomerSupportWebView() {}
void ShowMoreGamesWebView();
void ShowTermsPopupWebView();
inline void ShowRatePopup() {}
inline bool CanShowRatePopup() { return false; }
} // namespace CVServices
